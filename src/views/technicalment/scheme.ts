/** A construction scheme is planned, reviewed, disclosed, checked on site and accepted; each step names it anew. */
import type { BillRecord } from '@/api/types'
import type { List } from '@/bill/define'
import { code, options } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { topDivisions } from './divisions'

export const scheme = {
  planName: '方案名称',
  programsName: '方案类型',
  planLevel: code('技术方案级别', 'pm_major_level'),
}

const divisions = (state?: string) => options('专业分类', () => topDivisions(state))
export const majorType = divisions('1')
/** What follows a plan may name a division that new plans no longer get. */
export const anyMajorType = divisions()

/** The list of a document that is about one. */
export const byScheme = {
  pageSize: 20,
  filterTypes: filteredBy('billStateId', 'planLevel'),
  card: ['projectName', ['planName', 'createUser']],
} satisfies Partial<List<BillRecord & { planName: string }>>
