import { Config } from '@/config'
import { toast, whileLoading } from '@/platform/dialog'
import { saveFile } from '@/platform/files'
import { download } from '@/platform/http'

/** Hands a file of the file host to the user; `outer` says that the path is a whole address. */
export async function fileDown(path: string, name: string, outer = false): Promise<void> {
  try {
    const file = await whileLoading('下载中...', download(outer ? path : Config.fileViewUrl + path))
    toast(`文件已保存：${await saveFile(file, name)}`)
  } catch {
    toast('下载失败，请稍后重试')
  }
}
