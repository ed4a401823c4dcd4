/** In degrees, in the "gcj02" coordinates of China's maps. */
export interface Position {
  latitude: number
  longitude: number
}

export type SocialProvider = 'weixin' | 'qq'

export interface PhoneRecorder {
  /** 1 or null: granted; 2: the microphone is switched off; anything else: refused */
  permission(): Promise<number | null>
  /** `stopped` runs after `stop`, or after `duration` milliseconds, with a path that the plugins can read. */
  start(
    settings: { duration: number; sampleRate: number; format: 'mp3' },
    stopped: (path: string, milliseconds?: number) => void,
  ): void
  stop(): void
}

/**
 * All that a phone app can give its web view. It puts this object at `window.korvaneHost` before the page's scripts
 * run. For whatever it leaves out, the module named here has the browser's version.
 */
export interface PhoneApp {
  version: string
  closeSplash?(): void
  quit?(): void
  ringerMode?(): 'silent' | 'vibrate' | 'normal'
  /** the app's own page in the system settings, or that of the location service */
  openSettings?(page: 'app' | 'location'): void

  /** `plugins.ts`. An app that has plugins gets none of the browser's. */
  plugins?: {
    get(name: string): object | undefined
    listen(event: string, handler: (record: unknown) => void): void
  }

  /** `files.ts` */
  files?: {
    /** Gives a chosen file a path that the plugins can read. It ends in the name. */
    pathOf(file: Blob, name: string): Promise<string>
    /** Where the web view can load what lies at a path. */
    addressOf(path: string): string
    /** Keeps a file for good and answers its path. */
    save(file: Blob, name: string): Promise<string>
    /** in the system's document viewer */
    open(path: string): void
  }

  /** `recorder.ts` */
  recorder?: PhoneRecorder

  /** the number on the app's icon; 0 takes it away */
  setIconBadge?(count: number): void

  /** `notice.ts` */
  notify?(title: string, body: string): void

  /** `scan.ts`: the text of a QR code; undefined when the user leaves the scanner; rejects with a sentence for him */
  scanCode?(): Promise<string | undefined>

  /** `position.ts` */
  location?: {
    /** Android: GPS is switched off. iOS: location services are on, but denied to this app. */
    isOff(): boolean
    /** one fix of high accuracy; rejects with a sentence for the user */
    position(): Promise<Position>
  }

  /** `social.ts`: lets the user log in there and answers his union id */
  socialLogin?(provider: SocialProvider): Promise<string>

  /** `update.ts` */
  update?: {
    /** Answers the path of the package; rejects when it fails or is aborted. */
    download(address: string, onProgress: (percent: number) => void, signal: AbortSignal): Promise<string>
    /** Through the phone's own installer, which checks the signature and asks the user. Restarts the app. */
    install(path: string): Promise<void>
  }
}

/** Absent in a plain browser. */
export const phoneApp = (): PhoneApp | undefined => (globalThis as { korvaneHost?: PhoneApp }).korvaneHost
