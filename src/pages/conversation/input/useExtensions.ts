/*
 * Builds the buttons of the input's extension panel and what each one does: send files, start a
 * call or fetch prepared texts. The list follows the group's extra data, while the fetched texts
 * go into replies for the caller to show. The conversation is read from info() when a button is
 * used, not when the composable is set up.
 */
import { computed, ref } from 'vue'
import { getGroupMemberUserInfos, readGroupExtra, sendFile, type ShownConversationInfo } from '@/imStore'
import { pickUser } from '@/pages/pick/pickUser'
import { whileLoading } from '@/platform/dialog'
import { chooseFiles, filePath, lighterPhoto, type FileChoice } from '@/platform/files'
import { sameCode } from '@/util/text'
import { getCsStore } from '@/wfc/appServer'
import { ConversationType } from '@/wfc/model'
import uikit from '@/wfc/uikit/wfcUIKit'

interface Extension {
  title: string
  icon: string
  run(): void
}

/** The camera does not tell how long its video is. */
const LENGTH_UNKNOWN = 0

/** What can be sent besides words; the customer-service desk has its prepared answers in place of calls. */
export function useExtensions(info: () => ShownConversationInfo) {
  // Undefined until a list has been fetched; an empty array then means that there were no texts of
  // that kind.
  const replies = ref<string[]>()

  /** Whoever sends a photo as a file sends the original. */
  async function send(choice: FileChoice, duration?: number): Promise<void> {
    // Read before the first await, so the files go to the chat in which they were chosen, even if
    // info() changes meanwhile.
    const { conversation } = info()
    // The choice is spread last, so the camera's multiple: false wins over the default. Files are
    // sent one after another in the order chosen.
    for (const chosen of await chooseFiles({ multiple: true, ...choice })) {
      const file = choice.accept ? await lighterPhoto(chosen) : chosen
      await sendFile(
        conversation,
        { name: file.name, path: await filePath(file, file.name), size: file.size },
        duration,
      )
    }
  }

  async function call(audioOnly: boolean): Promise<void> {
    const { type, target } = info().conversation
    if (type === ConversationType.Single) uikit.startSingleCall(target, audioOnly)
    if (type !== ConversationType.Group) return
    const users = await pickUser({ users: getGroupMemberUserInfos(target, false), showCategoryLabel: false })
    // Closing the picker or choosing nobody starts no call.
    if (users?.length) {
      const ids = users.map(({ uid }) => uid)
      uikit.startMultiCall(target, ids, audioOnly)
    }
  }

  async function reply(kind: 'quickReply' | 'ledgeBase'): Promise<void> {
    const { data } = await whileLoading('正在加载...', getCsStore())
    const texts =
      kind === 'quickReply'
        ? data?.replyDetails?.map(({ replyContent }) => replyContent)
        : data?.knowledgeDetails?.map(({ answer }) => answer)
    // Missing data becomes an empty list, and empty answers are left out.
    replies.value = (texts ?? []).filter(Boolean)
  }

  // The promise is dropped here, so a rejected send ends in the unhandledrejection listener of
  // main.ts.
  const image = { title: '相册', icon: 'image', run: () => void send({ accept: 'image/*,video/mp4' }) }
  const shoot = {
    title: '拍摄',
    icon: 'camera',
    run: () => void send({ accept: 'video/*', capture: 'environment', multiple: false }, LENGTH_UNKNOWN),
  }
  const file = { title: '文件', icon: 'doc', run: () => void send({}) }
  const plain: Extension[] = [
    image,
    { title: '语音通话', icon: 'phone', run: () => void call(true) },
    { title: '视频通话', icon: 'video', run: () => void call(false) },
    shoot,
    file,
  ]
  const desk: Extension[] = [
    image,
    shoot,
    file,
    { title: '快捷回复', icon: 'news', run: () => void reply('quickReply') },
    { title: '知识库', icon: 'book', run: () => void reply('ledgeBase') },
  ]
  // Computed, so the buttons can change when info() brings other group data.
  const extList = computed(() =>
    sameCode(readGroupExtra(info().conversation._target?.extra)?.type, '1') ? desk : plain,
  )

  return { extList, replies }
}
