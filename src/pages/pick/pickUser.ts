import type { ListedUser } from '@/imStore'
import { openPage } from '@/platform/pages'
import type { UserInfo } from '@/wfc/model'

interface PickUserOptions {
  /** who is offered; else the user's contacts */
  users?: readonly ListedUser[]
  /** ticked from the beginning, and never part of the answer */
  initialCheckedUsers?: readonly UserInfo[]
  /** offered, but they keep the tick that they have */
  uncheckableUsers?: readonly UserInfo[]
  showCategoryLabel?: boolean
  confirmTitle?: string
}

/** What the pick page is handed. */
export interface PickUserTask extends PickUserOptions {
  done(users?: readonly UserInfo[]): void
}

/** Lets the user tick some people; answers nothing when he goes back. */
export const pickUser = (options: PickUserOptions = {}): Promise<readonly UserInfo[] | undefined> =>
  new Promise((done) => openPage('/pages/pick/PickUserView', {}, { ...options, done } satisfies PickUserTask))
