/// <reference types="vite/client" />

interface ImportMetaEnv {
  readonly VITE_PATH_URL?: string
  readonly VITE_FILE_VIEW_URL?: string
  readonly VITE_APP_SERVER?: string
  readonly VITE_IM_SERVER_HOST?: string
  readonly VITE_TOKEN_CLIENT?: string
  readonly VITE_SOCIAL_CLIENT?: string
  readonly VITE_IM_SIGN?: string
  readonly VITE_ICE_SERVERS?: string
  readonly VITE_APP_ID?: string
}

declare module '*.vue' {
  import type { DefineComponent } from 'vue'
  const component: DefineComponent<object, object, unknown>
  export default component
}
