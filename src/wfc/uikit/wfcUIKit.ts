import { plugin } from '@/platform/plugins'
import type { Conversation } from '../model'

export const CALL_PLUGIN = 'wf-uni-wfc-uikit'

/** The native call kit: calls and conferences run on its own screens, and it reports nothing back. */
export interface CallKit {
  startConversation(conversation: string): void
  startSingleCall(userId: string, audioOnly: boolean): void
  startMultiCall(groupId: string, userIds: string[], audioOnly: boolean): void
  startConference(...values: unknown[]): void
  joinConference(...values: unknown[]): void
  setupAppServer(url: string, token: string): void
  showConferenceInfo(callId: string, pin: string): void
  showConferencePortal(): void
  isSupportMultiCall(): boolean
  isSupportConference(): boolean
  addICEServer(uri: string, userName: string, password: string): void
  enableNativeNotification(enabled: boolean): void
}

/** Calls for the app. In a build without the call kit nothing happens and every question is answered with false. */
export class WfcUIKit {
  private get kit(): CallKit | undefined {
    return plugin<CallKit>(CALL_PLUGIN)
  }

  isUIKitEnable(): boolean {
    return !!this.kit
  }

  startConversation(conversation: Conversation): void {
    this.kit?.startConversation(JSON.stringify(conversation))
  }

  startSingleCall(userId: string, audioOnly: boolean): void {
    this.kit?.startSingleCall(userId, audioOnly)
  }

  startMultiCall(groupId: string, userIds: string[], audioOnly: boolean): void {
    this.kit?.startMultiCall(groupId, userIds, audioOnly)
  }

  /** Eight values whose meaning the kit defines, then a flag and a text that may be left out. */
  startConference(values: unknown[], advanced = false, extra = ''): void {
    this.kit?.startConference(...values, advanced, extra)
  }

  /** Ten values whose meaning the kit defines, then a text that may be left out. */
  joinConference(values: unknown[], extra = ''): void {
    this.kit?.joinConference(...values, extra)
  }

  setupAppServer(url: string, token: string): void {
    this.kit?.setupAppServer(url, token)
  }

  showConferenceInfo(callId: string, pin: string): void {
    this.kit?.showConferenceInfo(callId, pin)
  }

  showConferencePortal(): void {
    this.kit?.showConferencePortal()
  }

  isSupportMultiCall(): boolean {
    return this.kit?.isSupportMultiCall() ?? false
  }

  isSupportConference(): boolean {
    return this.kit?.isSupportConference() ?? false
  }

  addICEServer(uri: string, userName: string, password: string): void {
    this.kit?.addICEServer(uri, userName, password)
  }

  enableNativeNotification(enabled: boolean): void {
    this.kit?.enableNativeNotification(enabled)
  }
}

export default new WfcUIKit()
