import { systemInfo } from '@/platform/device'

// The development back end reads chat contents too, and runs without Vite.
const env: Partial<ImportMetaEnv> = import.meta.env ?? {}

/** A setting without which a feature cannot work: credentials have no value in the code. */
export function setting(name: keyof ImportMetaEnv): string {
  const value: unknown = env[name]
  if (typeof value === 'string' && value) return value
  throw new Error(`缺少配置项 ${name}，请联系管理员`)
}

/** Where a file of `public/` is served: the app may lie below a path of its host. */
export const publicFile = (path: string): string => (env.BASE_URL ?? '/') + path

interface IceServer {
  uri: string
  userName: string
  password: string
}

const portrait =
  "data:image/svg+xml,<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 48 48'><rect width='48' height='48' fill='%23eceef3'/><g fill='none' stroke='%23565d73' stroke-width='2'><circle cx='24' cy='19' r='7'/><path d='M11 40c1-8 6-12 13-12s12 4 13 12'/></g></svg>"

const APP_SERVER = env.VITE_APP_SERVER ?? '/im'
const IM_SERVER_HOST = env.VITE_IM_SERVER_HOST ?? globalThis.location?.host ?? ''

interface Configuration {
  DEFAULT_PORTRAIT_URL: string
  DEFAULT_VIDEO_POSTER: string
  APP_SERVER: string
  IM_SERVER_HOST: string
  QR_CODE_PREFIX_PC_SESSION: string
  /** where the files and their preview are served */
  fileViewUrl: string
  /** the business back end */
  pathUrl: string
  /** what the gateway's codes for a refused login mean */
  errorCodes: Record<string, string>
  /** where the chat's other clients load this app's pictures; empty: at the page's own host */
  staticUrl: string
  ICE_SERVERS: IceServer[]
  AMR_TO_MP3_SERVER_ADDRESS: string
  FILE_HELPER_ID: string
  ROBOT_ID: string
  RECALL_REEDIT_TIME_LIMIT: number
  platform: number
  /** The chat server's code for this device: 1 iPhone, 8 iPad, 2 Android phone, 9 Android pad, 0 anything else. */
  getWFCPlatform(): number
  config(record: Partial<Configuration>): void
  urlRedirect(url: string): string
}

export const Config: Configuration = {
  DEFAULT_PORTRAIT_URL: portrait,
  DEFAULT_VIDEO_POSTER: portrait,
  APP_SERVER,
  IM_SERVER_HOST,
  QR_CODE_PREFIX_PC_SESSION: `${IM_SERVER_HOST}://pcsession/`,
  fileViewUrl: env.VITE_FILE_VIEW_URL ?? '',
  pathUrl: env.VITE_PATH_URL ?? '/api',
  errorCodes: JSON.parse(env.VITE_ERROR_CODES || '{}') as Record<string, string>,
  staticUrl: env.VITE_STATIC_URL ?? '',
  ICE_SERVERS: JSON.parse(env.VITE_ICE_SERVERS || '[]') as IceServer[],
  AMR_TO_MP3_SERVER_ADDRESS: `${APP_SERVER}/amr2mp3?path=`,
  FILE_HELPER_ID: 'wfc_file_transfer',
  ROBOT_ID: env.VITE_ROBOT_ID ?? '',
  RECALL_REEDIT_TIME_LIMIT: 60,
  platform: -1,

  getWFCPlatform() {
    if (Config.platform > 0) return Config.platform
    const { osName, deviceType } = systemInfo()
    const phone = deviceType === 'phone'
    Config.platform = osName === 'ios' ? (phone ? 1 : 8) : osName === 'android' ? (phone ? 2 : 9) : 0
    return Config.platform
  },

  config(record) {
    Object.assign(Config, record)
  },

  urlRedirect: (url) => url,
}

/** The firm's own app, or the portal of its suppliers. */
export const platform = env.VITE_PLATFORM === 'app_supplier' ? 'app_supplier' : 'app_saas'

export const website = {
  title: 'Korvane',
  isFirstPage: true,
  key: 'plenkar',
  fistPage: { label: '首页', value: '/pages/home/index', params: {}, query: {}, group: [] as unknown[], close: false },
}
