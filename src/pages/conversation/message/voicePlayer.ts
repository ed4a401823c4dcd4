import { Config } from '@/config'
import { messageKey, sharedConversationState as state } from '@/imStore'
import { toast } from '@/platform/dialog'
import type { VoiceMessageContent } from '@/wfc/messages'
import type { Message } from '@/wfc/model'

let player: HTMLAudioElement | undefined

const stopped = (): void => {
  state.currentVoiceMessage = null
}

export const isPlaying = (message: Message): boolean =>
  !!state.currentVoiceMessage && messageKey(state.currentVoiceMessage) === messageKey(message)

export function stopVoice(): void {
  player?.pause()
  stopped()
}

/** One voice plays at a time. Phones record a format that browsers cannot play, so the server hands it out as MP3. */
export async function toggleVoice(message: Message, { remotePath, address }: VoiceMessageContent): Promise<void> {
  const again = isPlaying(message)
  stopVoice()
  if (again) return
  if (!player) {
    player = new Audio()
    player.addEventListener('ended', stopped)
  }
  state.currentVoiceMessage = message
  player.src = remotePath ? Config.AMR_TO_MP3_SERVER_ADDRESS + encodeURIComponent(remotePath) : address
  try {
    await player.play()
  } catch (error) {
    // Another voice has taken its place
    if (error instanceof DOMException && error.name === 'AbortError') return
    stopped()
    toast('语音播放失败，请检查网络后再试')
  }
}
