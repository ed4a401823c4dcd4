/** Those to whom something is addressed: persons, user groups and units, each of them once. */
import { getUser, type GroupMember, type UserGroup } from '@/api/admin/userGroup'
import type { RecordOf } from '@/bill/define'
import { code, hidden } from '@/bill/kinds'
import { pick } from '@/components/picker/pick'
import { whileLoading } from '@/platform/dialog'
import { unique } from '@/util/list'

const PERSON = '1'
const GROUP = '2'
const UNIT = '3'

export const addressee = { name: '名称', fullName: '所属组织', orgId: hidden, avatar: hidden, businessType: hidden }
/** Where they are not only persons as a rule, each says what it is. */
export const typedAddressee = { ...addressee, businessType: code('类型', 'oa_business_type') }
type Addressee = RecordOf<typeof addressee, { id: string }>

const rowOf = (businessType: string, orgId: string, { name, fullName = '', avatar }: Omit<GroupMember, 'userId'>) =>
  ({ orgId, name, fullName, businessType, avatar }) as Addressee

export const asGroups = (groups: UserGroup[]): Addressee[] =>
  groups.map(({ id, groupName }) => rowOf(GROUP, id, { name: groupName }))

export async function asMembers(groups: UserGroup[]): Promise<Addressee[]> {
  const members = await whileLoading('正在加载...', getUser(groups.map(({ id }) => id)))
  return (members ?? []).map((member) => rowOf(PERSON, String(member.userId), member))
}

/** The buttons that add to the list under `key`; `ofGroups` says what stands there for the chosen groups. */
export function addressees<K extends string>(
  key: K,
  ofGroups: (groups: UserGroup[]) => Addressee[] | Promise<Addressee[]>,
) {
  const adding = (choose: () => Promise<Addressee[] | undefined>) => async (record: Record<K, Addressee[]>) => {
    const chosen = await choose()
    const listed = new Set(record[key].map(({ orgId }) => orgId))
    return chosen && unique(chosen, 'orgId').filter(({ orgId }) => !listed.has(orgId))
  }
  return {
    人员: adding(async () => {
      const users = await pick(() => import('@/components/picker/SelectUsers.vue'))
      return users?.map((user) => rowOf(PERSON, user.userId ?? user.orgId, user))
    }),
    群组: adding(async () => {
      const groups = await pick(() => import('@/components/picker/SelectGroups.vue'))
      return groups && ofGroups(groups)
    }),
    组织: adding(async () => {
      const units = await pick(() => import('@/components/picker/SelectOrgs.vue'))
      return units?.map((unit) => rowOf(UNIT, unit.orgId, unit))
    }),
  }
}
