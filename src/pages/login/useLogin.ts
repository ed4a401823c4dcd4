import { computed, reactive, ref } from 'vue'
import { toast, whileStoring } from '@/platform/dialog'
import { findPage, tabs, topPage } from '@/platform/pages'
import { socialAccount, type SocialProvider } from '@/platform/social'
import { usePage } from '@/platform/usePage'
import { RequestError } from '@/router/axios'
import { NO_ANSWER, reasonOf } from '@/router/tellUnanswered'
import { LoginBySocial, LoginByUsername, rememberedLogin } from '@/store/session'
import { useUserStore } from '@/store/user'
import { chatReady } from '@/wfc'

export function useLogin() {
  const page = usePage()
  const user = useUserStore()
  const loginForm = reactive(rememberedLogin())
  const loginFlagType = ref(user.loginFlag)
  const passwdstateType = ref(user.passwdState)
  const showPassword = ref(true)
  const isClose = computed(() => Boolean(loginForm.username && loginForm.password))

  /** The page behind the login, and the chat that fills it, travel while one types. */
  const prepare = (): void => void Promise.allSettled([findPage(tabs()[0]!.path), chatReady()])

  async function enter(login: Promise<void>): Promise<void> {
    try {
      await whileStoring('登录中', login)
    } catch (error) {
      // What the server refused has been explained; no answer and a missing setting have not
      if (!(error instanceof RequestError) || error.status === 0) toast(reasonOf(error) || NO_ANSWER)
    }
  }

  async function login(): Promise<void> {
    if (!isClose.value) return
    await enter(LoginByUsername(loginForm, { automatic: loginFlagType.value, remember: passwdstateType.value }))
  }

  async function socialLogin(provider: SocialProvider): Promise<void> {
    try {
      const code = await socialAccount(provider)
      // Meanwhile he may have come in with his password
      if (topPage() !== page) return
      await enter(LoginBySocial({ state: provider === 'weixin' ? 'WX_APP' : 'QQ_APP', code }))
    } catch (error) {
      toast(reasonOf(error) || '授权没有完成')
    }
  }

  return { loginForm, loginFlagType, passwdstateType, showPassword, isClose, prepare, login, socialLogin }
}
