/*
 * Compares the release that the server names with the running app's version and, if it is newer,
 * leads the user to it. On iOS he gets a link to copy; elsewhere a dialog leads to the installer.
 */
import { getNewData } from '@/api/customer/appVersion'
import { Config, setting } from '@/config'
import { copyText, systemInfo } from '@/platform/device'
import { modal, toast } from '@/platform/dialog'
import { phoneApp } from '@/platform/phoneApp'
import { installUpdate } from '@/platform/update'
import { isNewer } from '@/util/version'

/**
 * Looks for a newer release. Packages go through the phone's own installer,
 * which checks the signature and asks the user; the app installs nothing itself.
 */
export async function checkForUpdate(): Promise<void> {
  const phone = phoneApp()
  const { osName, handheld } = systemInfo()
  if (!phone || !handheld) return
  const ios = osName === 'ios'
  const release = await getNewData(ios ? '1' : '0', setting('VITE_APP_ID'))
  if (!release || !isNewer(release.versionNumber, phone.version)) return
  // `String` turns 0 into "0", which forces, and null into "null", which does not. An empty type
  // forces everywhere but on iOS.
  const forced = (ios ? ['0'] : ['0', '']).includes(String(release.upgradeType))

  if (ios) {
    await modal({
      title: '更新提示',
      content: '请点击按钮复制链接,粘贴到Safari浏览器打开,下载最新版本',
      confirmText: '点击复制',
      showCancel: false,
    })
    await copyText(release.detail)
    toast('复制链接成功,请粘贴到Safari浏览器打开')
    if (forced) phone.quit?.()
    return
  }

  // Resolved against the page, so that the scheme test below sees a full URL. Without a package
  // this is still a URL, which is why the loop tests the release's own fields for emptiness.
  const address = new URL(Config.pathUrl + (release.detail || release.accessory), location.href).href
  const title = `版本更新${release.versionNumber}`
  const ask = () =>
    modal({
      title,
      content: (release.upgradePrompt ?? '').replaceAll('\\n', '\n'),
      confirmText: '立即升级',
      cancelText: '暂不升级',
      showCancel: !forced,
    })
  // Each failure asks again. An optional update ends by refusal or a successful install; a forced
  // one has no cancel button and asks again even after success.
  while (await ask()) {
    if (!(release.detail || release.accessory)) toast('安装包地址为空')
    else if (!address.startsWith('https:')) toast('安装包地址不安全，请联系管理员')
    else if ((await installUpdate(address, title, forced)) && !forced) return
  }
}
