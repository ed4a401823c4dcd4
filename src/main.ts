import { createPinia } from 'pinia'
import { createApp, type Component } from 'vue'
import App from './App.vue'
import EmptyState from './components/EmptyState.vue'
import { Config, platform } from './config'
import { launch } from './lifeCycle'
import Login from './pages/login/index.page.vue'
import Welcome from './pages/login/welcome.page.vue'
import { tabs } from './pages/tabs'
import { toast } from './platform/dialog'
import { isMissingCode, watchLateCode } from './platform/lateCode'
import { PageLeft, pageStack, resetTo, startPages, topPage } from './platform/pages'
import { loadSecrets } from './platform/secrets'
import { writeRecord } from './platform/storage'
import { RequestError } from './router/axios'
import { tellUnanswered } from './router/tellUnanswered'
import { useLogsStore } from './store/logs'
import { continueAt, isInterrupted, LOGIN, resumeSession } from './store/session'
import { useUserStore } from './store/user'
import { enterMenuOfPage } from './store/who'
import './styles/index.css'

/** The first pages come with the app itself; all others with the table of pages, which loads after them. */
const entrance: Record<string, Component> = { '/pages/login/welcome': Welcome, '/pages/login/index': Login }

/** Open without a login. Whether a visitor may see what a scanned code leads to is for the server to say. */
const PUBLIC = /^\/(pages\/login|views\/jimu\/qrview)\//

async function find(path: string): Promise<Component> {
  if (entrance[path]) return entrance[path]
  const { findPage } = await import('./pages/table')
  return (await findPage(path)) ?? (await import('./pages/NotFound.vue')).default
}

/** Errors that nobody has handled: a request that failed is the user's affair, anything else is a fault of the app. */
function settle(error: unknown, info: string): void {
  if (error instanceof RequestError || error instanceof PageLeft) return tellUnanswered(error)
  if (isMissingCode(error)) return toast('这个功能没有加载出来，请检查网络后再试')
  console.error(error)
  const { message, stack = '' } = error instanceof Error ? error : new Error(String(error))
  useLogsStore().ADD_LOGS({ type: 'error', message, stack, info })
}

async function start(): Promise<void> {
  try {
    if (!('inert' in HTMLElement.prototype)) await import('./platform/polyfills')
  } catch {
    // Only a reload makes an older browser ask again for a file that has failed
    createApp(EmptyState, { failed: true, style: 'height: 100vh', onRetry: () => location.reload() }).mount('#app')
    return
  }
  // The store takes its login state from the secrets when it is created
  await loadSecrets()
  const app = createApp(App).use(createPinia())
  writeRecord('platform', { platform, appName: 'Korvane' })
  if (platform === 'app_supplier') document.documentElement.dataset.build = 'supplier'
  const { protocol, hostname } = new URL(Config.pathUrl, location.href)
  if (protocol !== 'https:' && hostname !== 'localhost')
    console.warn('pathUrl is not https: passwords travel unprotected')

  app.config.errorHandler = (error, _, info) => settle(error, info)
  window.addEventListener('unhandledrejection', (event) => {
    event.preventDefault()
    settle(event.reason, 'promise')
  })
  watchLateCode()

  resumeSession()
  const address = location.hash.slice(1)
  // Whoever comes back after his login has expired finds his pages under the login page
  const waiting = address === LOGIN && isInterrupted()
  const allowed = (path: string) => PUBLIC.test(path) || Boolean(useUserStore().access_token) || (waiting && !topPage())
  if (!startPages({ tabs, find, entered: enterMenuOfPage, allowed })) {
    if (address !== '/' && !allowed(address)) continueAt(address)
    resetTo('/pages/login/welcome')
  } else if (!waiting && !pageStack().every(({ path }) => allowed(path))) {
    // No tab lies under the page of a visitor
    resetTo(address)
  }
  app.mount('#app')
  launch()
}

// A browser that is too old has been told so in its place, see index.html
if (document.getElementById('app')) void start()
