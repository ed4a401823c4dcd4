import { watch } from 'vue'
import { Config } from '@/config'
import { messageKey, sharedConversationState as state } from '@/imStore'
import { toast } from '@/platform/dialog'
import type { VoiceMessageContent } from '@/wfc/messages'
import type { Message } from '@/wfc/model'

let player: HTMLAudioElement | undefined

export const stopVoice = (): void => void (state.currentVoiceMessage = null)
/** The store takes it away with the chat in which it can be stopped. */
watch(
  () => state.currentVoiceMessage,
  (playing) => playing || player?.pause(),
  { flush: 'sync' },
)

export const isPlaying = (message: Message): boolean =>
  !!state.currentVoiceMessage && messageKey(state.currentVoiceMessage) === messageKey(message)

/** One voice plays at a time. Phones record a format that browsers cannot play, so the server hands it out as MP3. */
export async function toggleVoice(message: Message, { remotePath, address }: VoiceMessageContent): Promise<void> {
  const again = isPlaying(message)
  stopVoice()
  if (again) return
  if (!player) {
    player = new Audio()
    player.addEventListener('ended', stopVoice)
  }
  state.currentVoiceMessage = message
  player.src = remotePath ? Config.AMR_TO_MP3_SERVER_ADDRESS + encodeURIComponent(remotePath) : address
  try {
    await player.play()
  } catch (error) {
    // It was stopped, or another voice has taken its place
    if (error instanceof DOMException && error.name === 'AbortError') return
    stopVoice()
    toast('语音播放失败，请检查网络后再试')
  }
}
