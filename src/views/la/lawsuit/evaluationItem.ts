import type { Query } from '@/bill/define'
import { asEntries, hidden, options, perLine, whether } from '@/bill/kinds'

/** Every item brings the grades that it offers. */
const gradesOf = async ({ follow }: Query) => asEntries(follow as { id: string; name: string }[] | undefined)

export const evaluationItem = {
  evaluationItem: '评价项目',
  ifKey: whether('是否关键项'),
  standardized: '标准分值',
  follow: hidden,
  evaluationId: perLine('id', options('评价项', gradesOf)),
  corrNumber: '对应分值',
}
