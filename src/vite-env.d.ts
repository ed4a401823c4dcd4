/// <reference types="vite/client" />

interface ImportMetaEnv {
  /** "app_supplier" builds the supplier portal */
  readonly VITE_PLATFORM?: string
  /** the outside dashboard that the portal shows as its project tab */
  readonly VITE_SUPPLIER_BOARD_URL?: string
  readonly VITE_PATH_URL?: string
  readonly VITE_FILE_VIEW_URL?: string
  readonly VITE_APP_SERVER?: string
  readonly VITE_IM_SERVER_HOST?: string
  readonly VITE_TOKEN_CLIENT?: string
  readonly VITE_SOCIAL_CLIENT?: string
  readonly VITE_IM_SIGN?: string
  readonly VITE_ROBOT_ID?: string
  readonly VITE_STATIC_URL?: string
  readonly VITE_ICE_SERVERS?: string
  readonly VITE_APP_ID?: string
  readonly VITE_ERROR_CODES?: string
  readonly VITE_MAP_TILES_URL?: string
  readonly VITE_MAP_ADDRESS_URL?: string
  readonly VITE_MAP_PLACES_URL?: string
  /** points are written "latitude,longitude" */
  readonly VITE_MAP_START?: string
  readonly VITE_PUNCH_SAMPLE_POINT?: string
  readonly VITE_PUNCH_PLACE_NAME?: string
  /** the outlines of the provinces, as GeoJSON */
  readonly VITE_MAP_OUTLINES_URL?: string
  /** paths of the back end: the records behind general, meeting and recruitment notices */
  readonly VITE_NOTICE_URL?: string
  readonly VITE_MEETING_NOTICE_URL?: string
  readonly VITE_RECRUIT_NOTICE_URL?: string
  /** a web site about the chat, if there is one */
  readonly VITE_ABOUT_CHAT_URL?: string
}

declare module '*.vue' {
  import type { DefineComponent } from 'vue'
  const component: DefineComponent<object, object, unknown>
  export default component
}
