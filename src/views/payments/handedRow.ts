import type { At, Query } from '@/bill/define'

/** For `open`: the row itself goes to its page. */
export const handOver = (row: object): Query => ({ operateType: 'view', id: undefined, row })

/** A form that shows the row that it was handed, and asks the server nothing. */
export const showsRow = { saveOrUpdate: false, getObj: async (_: string, { row }: At) => row } as const
