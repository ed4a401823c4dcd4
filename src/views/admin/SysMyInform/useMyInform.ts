import { computed, shallowRef } from 'vue'
import { getMyInformLogin, type SysMyInform } from '@/api/admin/myInform'
import { auth, getByUserId, type IdentityState } from '@/api/esign'
import { useLoaded } from '@/components/loaded/useLoaded'
import { toast, whileLoading } from '@/platform/dialog'
import { openPage } from '@/platform/pages'
import { onPageShow } from '@/platform/usePage'
import { tellUnanswered } from '@/router/tellUnanswered'

/** The user's personnel record, and whether the signature service knows who he is. */
export function useMyInform() {
  let person: SysMyInform = {}
  /** null: the service has no record of him; undefined: it has not answered */
  const identity = shallowRef<IdentityState | null>()
  const authenticated = computed(() => String(identity.value?.realnameStatus) === '1')

  const readIdentity = () =>
    getByUserId(person.userId).then((state) => (identity.value = state ?? null), tellUnanswered)

  async function read(): Promise<SysMyInform> {
    person = (await getMyInformLogin()) ?? person
    await readIdentity()
    return person
  }
  const record = useLoaded<SysMyInform>(read, undefined)
  const load = () => whileLoading('正在加载...', record.load())

  /** The outside page reports nothing back, so its outcome is asked for. */
  let away = false
  onPageShow(() => {
    if (away) void readIdentity()
    away = false
  })

  async function handleApprove(): Promise<void> {
    if (authenticated.value) return
    const { name = '', idcard: idNumber = '', phoneMobile: mobile = '' } = person
    const answer = await whileLoading('正在加载...', auth({ name, idNumber, mobile })).catch(tellUnanswered)
    const flag = String(answer?.realnameFlag)
    if (flag === '1') {
      away = true
      openPage('/views/myiframe/main', { src: answer?.authUrl, name: '认证' })
    } else if (flag === '0') {
      toast('该人员已认证,不可重复认证.')
      await readIdentity()
    }
  }

  return { record, load, identity, authenticated, handleApprove }
}
