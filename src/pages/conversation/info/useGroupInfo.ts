import { computed, ref } from 'vue'
import { getGroup, putGroup } from '@/api/login'
import { useStoredText } from '@/components/form/useStoredText'
import { getGroupMemberUserInfos, removeConversation } from '@/imStore'
import { pickUser } from '@/pages/pick/pickUser'
import { CONVERSATIONS } from '@/pages/tabs'
import { modal, toast, whileStoring } from '@/platform/dialog'
import { openPage, showTab } from '@/platform/pages'
import { onPageBack, onPageShow } from '@/platform/usePage'
import { tellUnanswered } from '@/router/tellUnanswered'
import wfc from '@/wfc/client/wfcManager'
import { ModifyGroupInfoType } from '@/wfc/model'
import { leadsGroup } from '../leadsGroup'
import { useOpenConversation } from '../useOpenConversation'
import { isDone, whileAsking } from '../whileAsking'

/** From this join type on, only those who lead a group bring in others. */
const CLOSED = 2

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

  const groupName = useStoredText(
    () => group.value?.name ?? '',
    async (name) => {
      const changed = await isDone((...callbacks) =>
        wfc.modifyGroupInfo(groupId, ModifyGroupInfoType.Modify_Group_Name, name, [0], undefined, ...callbacks),
      )
      if (!changed) failed()
      return changed
    },
    true,
  )

  /** Until it is there nobody can change it. */
  const announced = ref<string>()
  const groupAnnouncement = useStoredText(
    () => announced.value ?? '',
    async (text) => {
      try {
        await putGroup({ groupId, text })
        return true
      } catch (error) {
        tellUnanswered(error)
        return false
      }
    },
  )
  async function loadAnnouncement(): Promise<void> {
    announced.value = (await getGroup({ groupId }))?.text ?? ''
  }
  onPageShow(() => {
    if (info.value && announced.value === undefined) loadAnnouncement().catch(tellUnanswered)
  })

  /** Whoever goes back waits for what he has typed, and stays with it when it could not be stored. */
  onPageBack(async () => {
    if (document.activeElement instanceof HTMLElement) document.activeElement.blur()
    const storing = [groupName, groupAnnouncement].flatMap((text) => text.storing() ?? [])
    return !storing.length || (await whileStoring('正在保存...', Promise.all(storing))).every(Boolean)
  })

  return {
    info,
    group,
    users,
    enableEditGroupNameOrAnnouncement: leads,
    enableEditAnnouncement: computed(() => leads.value && announced.value !== undefined),
    enableAddGroupMember,
    enableRemoveGroupMember: leads,
    groupName,
    groupAnnouncement,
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
      const left = await whileAsking((...callbacks) => wfc.quitGroup(groupId, [0], undefined, ...callbacks))
      // He may have left with an earlier try, whose answer was lost
      if (!left && wfc.getGroupMember(groupId, wfc.getUserId())) return failed()
      removeConversation(conversation)
      showTab(CONVERSATIONS)
    },
  }
}
