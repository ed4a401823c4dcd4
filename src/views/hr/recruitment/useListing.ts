import { computed, ref } from 'vue'
import { cancelCollect, cancelInviteId, collectData, type Listing } from '@/api/hr/recruitment'
import { useLoaded } from '@/components/loaded/useLoaded'
import type { RecruitingFolder } from '@/pages/conversation/recruitingChat'
import { toast, whileLoading, whileStoring } from '@/platform/dialog'
import { onStored, usePage } from '@/platform/usePage'
import { RequestError } from '@/router/axios'
import { tellUnanswered } from '@/router/tellUnanswered'
import { getCurrPsmInfo } from '@/store/who'

/** The listing that a page's address names. */
export async function readListing<R>(
  { id, dataId }: Readonly<Record<string, string>>,
  read: (id: string) => Promise<R | null>,
): Promise<R> {
  const wanted = id || dataId
  const found = wanted && (await read(wanted))
  if (!found) throw new RequestError('这条信息不存在或已下架', 200)
  return found
}

/** A posting or a talent on its own page: it can be collected, and its publisher talked to. */
export function useListing<R extends Listing>(read: (id: string) => Promise<R | null>, folder: RecruitingFolder) {
  const { options } = usePage()
  const loaded = useLoaded(() => readListing(options, read), undefined)
  onStored(loaded.retry)
  const record = loaded.shown
  const change = (changes: Partial<Listing>) => (record.value &&= { ...record.value, ...changes })

  const busy = ref(false)
  /** A tap while another is being answered does nothing. */
  const oneAtATime = (work: (listing: R) => Promise<unknown>) => async (): Promise<void> => {
    if (busy.value || !record.value) return
    busy.value = true
    try {
      await work(record.value)
    } catch (error) {
      tellUnanswered(error)
    } finally {
      busy.value = false
    }
  }

  const collected = computed(() => Boolean(Number(record.value?.collectState)))
  const collectItem = oneAtATime(async ({ id, collectNumber }) => {
    const was = collected.value
    await whileStoring('加载中...', was ? cancelCollect(id) : collectData(id, getCurrPsmInfo()?.userId))
    change({ collectState: was ? 0 : 1, collectNumber: Math.max(0, Number(collectNumber ?? 0) + (was ? -1 : 1)) })
  })

  /** A group whose id the invitation does not hold yet: the next try only stores it. */
  let made: string | undefined
  const initiaChat = oneAtATime(async ({ imGroupId, imOpenId, inviteId, createUser }) => {
    const chat = await whileLoading('加载中...', import('@/pages/conversation/recruitingChat'))
    if (imGroupId) return chat.openRecruitingGroup(imGroupId)
    if (!imOpenId || !inviteId) return
    const group = await whileLoading('加载中...', async () => {
      made ??= await chat.createRecruitingGroup(folder, createUser, imOpenId).catch((error: unknown) => {
        console.warn('create group error', error)
        return undefined
      })
      if (!made) return undefined
      await cancelInviteId({ id: inviteId, imGroupId: made })
      change({ imGroupId: made })
      return made
    })
    if (group) await chat.openRecruitingGroup(group)
    else toast('没能发起沟通，请检查网络后再试')
  })
  const canChat = computed(() => {
    const { imGroupId, imOpenId, inviteId } = record.value ?? {}
    return Boolean(imGroupId || (imOpenId && inviteId))
  })

  return { loaded, record, collected, collectItem, canChat, initiaChat }
}
