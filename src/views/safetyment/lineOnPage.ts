import type { Lines } from '@/bill/define'

/** A tap on a line opens it on the page "details". */
export const lineOnPage = {
  open: (row, { id }) => ({ page: 'details', id, row }),
} satisfies Lines<object, { id: string }, object>
