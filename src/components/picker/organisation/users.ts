import { getOrgList, getTreeOrgList } from '@/api/admin/org'
import type { OrgNode } from '@/api/types'
import type { Asked } from '../ListPicker.vue'
import type { Shown } from '../shown'

export interface UserPickerProps {
  title?: string
  /** root of the organisation to browse */
  parentId?: string
  orgTypes?: string
  /** people in their main post only */
  mainPos?: boolean
}

/** People as posts hold them: who has two posts is listed twice, but chosen once. */
export const userList = ({ parentId = '0', orgTypes = '1,2,3', mainPos = false }: UserPickerProps) => ({
  browse: async (below?: OrgNode) => (below ? [] : getTreeOrgList({ parentId, orgTypes })),
  ask: async ({ text, org }: Asked) => {
    const records = await getOrgList({
      keyword: text,
      parentId: org?.id,
      orgTypes: '4',
      states: '1',
      mainFlag: mainPos,
      allLevelFlag: true,
    })
    return { records, total: records.length }
  },
  show: ({ orgId, userId, name, fullName, avatar }: OrgNode): Shown => ({
    key: userId ?? orgId,
    text: name,
    note: fullName,
    person: { picture: avatar },
  }),
})
