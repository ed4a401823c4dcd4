import type { Query } from '@/bill/define'
import { code, hidden, options, perLine } from '@/bill/kinds'

/** Every item brings the grades that it offers. */
const gradesOf = async ({ follow }: Query) =>
  ((follow ?? []) as { id: string; name: string }[]).map(({ id, name }) => ({ value: id, label: name }))

export const evaluationItem = {
  evaluationItem: '评价项目',
  ifKey: code('是否关键项', 't_or_f'),
  standardized: '标准分值',
  follow: hidden,
  evaluationId: perLine('id', options('评价项', gradesOf)),
  corrNumber: '对应分值',
}
