import { putHead } from '@/api/admin/user'
import type { SysFile } from '@/api/types'
import { Config } from '@/config'
import { wholeAddress } from '@/platform/address'
import { toast } from '@/platform/dialog'
import { useUserStore } from '@/store/user'

/** Makes a stored picture the user's own; whatever shows him follows, also in apps of another origin. */
export async function takeAvatar({ url }: Pick<SysFile, 'url'>): Promise<void> {
  const user = useUserStore()
  const avatar = wholeAddress(Config.pathUrl + url)
  const taken = await putHead(avatar)
  if (taken) user.SET_USER_INFO({ ...user.userInfo, avatar })
  toast(taken ? '上传成功' : '上传失败')
}
