import { pick } from '@/components/picker/pick'
import type { ListedUser } from '@/imStore'
import PickUsers from './PickUsers.vue'

interface PickUserOptions {
  users: readonly ListedUser[]
  title?: string
}

/** Lets the user tick some of the given people; answers nothing when he goes back. */
export const pickUser = (options: PickUserOptions): Promise<ListedUser[] | undefined> => pick(PickUsers, options)
