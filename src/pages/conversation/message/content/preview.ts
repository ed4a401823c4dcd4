import type { InjectionKey } from 'vue'
import type { Message } from '@/wfc/model'

/** Shows a picture over the whole screen, among those that belong to it. Without it these are those of the open chat. */
export const previewKey: InjectionKey<(message: Message) => void> = Symbol('preview')
