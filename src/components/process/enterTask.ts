import { useUserStore } from '@/store/user'
import { getPsmInfo } from '@/store/who'

/** The document of a task is worked on under its own menu, and in the post that has to act if the user holds it. */
export function enterTask(routePath: string, psmId = ''): void {
  const user = useUserStore()
  user.SET_MENU({ routePath })
  if (getPsmInfo(psmId).psmId) user.SET_PSMID(psmId)
}
