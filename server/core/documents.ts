import { text, type Row } from './http'

export const isCompleted = ({ billStateId }: Row): boolean => billStateId === '4'

/** The day on which a record was written. */
export const dayOf = ({ createTime }: Row): string => text(createTime).slice(0, 10)
