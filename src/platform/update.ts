import { openBrowser } from './device'
import { showProgress, toast } from './dialog'
import { phoneApp } from './phoneApp'

/**
 * Brings a package to the phone's own installer; an app that cannot download it leaves that to the system browser.
 * False when the download failed or the user stopped it.
 */
export async function installUpdate(address: string, title: string, forced: boolean): Promise<boolean> {
  const update = phoneApp()?.update
  if (!update) return openBrowser(address)
  const life = new AbortController()
  const progress = showProgress(title, '正在下载安装包', forced ? undefined : () => life.abort())
  const path = await update.download(address, progress.move, life.signal).catch(() => '')
  progress.close()
  if (life.signal.aborted) return false
  if (!path) toast('下载失败，请稍后重试')
  else await update.install(path).catch(() => toast('安装失败，请检查下载链接', 3000))
  return !!path
}
