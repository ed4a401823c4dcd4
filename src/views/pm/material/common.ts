/** What the documents about material have in common. */
import type { BillRecord } from '@/api/types'
import type { List } from '@/bill/define'
import { long, number } from '@/bill/kinds'

/** The columns by which a line names its goods. */
export const article = { material: '物资名称', spec: '规格型号', unit: '计量单位', aspect: '材料特征' }
export const remark = long('备注')
export const count = (label: string) => number(label, '11-4')

/** Composed at the desk: on the phone their author corrects what can be typed, and sends them on. */
export const sentOn = { returned: true, project: { projectId: 'sealed' } } as const

/** The list of documents under a contract. */
export const byContract = {
  pageSize: 20,
  smartNames: ['billDate', 'projectName', 'contractName', 'createUser'],
  card: ['projectName', ['contractName', 'createUser']],
  tags: ['billDate'],
} satisfies List<BillRecord & { contractName: string }>
