import { Config } from '@/config'
import { leaveToBrowser } from '@/platform/device'
import { toast, whileLoading } from '@/platform/dialog'
import { saveFile } from '@/platform/files'
import { download } from '@/platform/http'
import { useUserStore } from '@/store/user'
import { address } from '@/util/query'

/** Hands a file of the file host to the user, wherever he has gone meanwhile; `outer` says that the path is a whole address. */
export async function fileDown(path: string, name: string, outer = false): Promise<void> {
  async function fetchFile(): Promise<void> {
    try {
      const file = await download(outer ? path : Config.fileViewUrl + path)
      toast(`文件已保存：${await saveFile(file, name)}`)
    } catch (error) {
      if (!outer || !leaveToBrowser(path, error)) toast('下载失败，请稍后重试')
    }
  }
  await whileLoading('下载中...', fetchFile, { masks: false })
}

/** For browsers: a file that the app's own host hands out by its id, saved as `name`. */
export async function handleDown(_fileName: string, id: string, name: string): Promise<void> {
  const { access_token, currentMenu } = useUserStore()
  const file = await download(address`/filedown/${id}`, {
    Accept: 'application/json, text/plain, */*',
    'Content-type': 'application/octet-stream; charset=UTF-8',
    token: `Bearer ${access_token}`,
    currMenuId: String(currentMenu?.id ?? ''),
  })
  await saveFile(file, name)
}
