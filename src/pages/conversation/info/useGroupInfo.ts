import { computed, ref } from 'vue'
import { getGroup, putGroup } from '@/api/login'
import { getGroupMemberUserInfos, removeConversation } from '@/imStore'
import { pickUser } from '@/pages/pick/pickUser'
import { CONVERSATIONS } from '@/pages/tabs'
import { modal, toast } from '@/platform/dialog'
import { openPage, showTab } from '@/platform/pages'
import wfc from '@/wfc/client/wfcManager'
import { ModifyGroupInfoType } from '@/wfc/model'
import { leadsGroup } from '../leadsGroup'
import { useOpenConversation } from '../useOpenConversation'

/** From this join type on, only those who lead a group bring in others. */
const CLOSED = 2

const saved = (): void => toast('已保存')
const failed = (): void => toast('没有成功，请检查网络后再试')

/** The open group as its members see it and change it. */
export function useGroupInfo() {
  const { conversation, info } = useOpenConversation()
  const { target: groupId } = conversation

  // The row is renewed with every change of the group and of its members
  const group = computed(() => info.value && wfc.getGroupInfo(groupId))
  const users = computed(() => (info.value ? getGroupMemberUserInfos(groupId) : []))
  const leads = computed(() => !!info.value && leadsGroup(groupId))
  const enableAddGroupMember = computed(() => leads.value || (group.value?.joinType ?? 0) < CLOSED)

  const groupAnnouncement = ref('')
  async function loadAnnouncement(): Promise<void> {
    groupAnnouncement.value = (await getGroup({ groupId })).text
  }
  // The request has told the user what went wrong
  if (info.value) loadAnnouncement().catch(() => {})

  return {
    info,
    group,
    users,
    enableEditGroupNameOrAnnouncement: leads,
    enableAddGroupMember,
    enableRemoveGroupMember: leads,
    groupAnnouncement,

    updateGroupName(name: string): void {
      if (!name || name === group.value?.name) return
      wfc.modifyGroupInfo(groupId, ModifyGroupInfoType.Modify_Group_Name, name, [0], undefined, saved, failed)
    },
    async updateGroupAnnouncement(text: string): Promise<void> {
      if (text === groupAnnouncement.value) return
      await putGroup({ groupId, text })
      groupAnnouncement.value = text
      saved()
    },
    setFavGroup: (favourite: boolean): void => wfc.setFavGroup(groupId, favourite, undefined, failed),

    showCreateConversationModal: (): void =>
      openPage('/pages/pick/PickUserList', { type: 'addUser', conversationInfo: groupId }),
    async showRemoveGroupMemberModal(): Promise<void> {
      const others = getGroupMemberUserInfos(groupId, false, true).filter(({ uid }) => uid !== group.value?.owner)
      const chosen = await pickUser({ users: others, confirmTitle: '移除' })
      if (!chosen?.length) return
      const ids = chosen.map(({ uid }) => uid)
      wfc.kickoffGroupMembers(groupId, ids, [0], undefined, undefined, failed)
    },
    async quitGroup(): Promise<void> {
      if (!(await modal({ content: '退出后不再收到这个群的消息，确定退出吗？' }))) return
      const left = (): void => {
        removeConversation(conversation)
        showTab(CONVERSATIONS)
      }
      wfc.quitGroup(groupId, [0], undefined, left, failed)
    },
  }
}
