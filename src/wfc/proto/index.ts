import { Config } from '@/config'
import { bus } from '@/platform/bus'
import { imStorage } from '@/platform/storage'
import { writeEvent } from '../pluginAdapter'
import { ChatClient } from './client'
import { randomId } from './protocol'

const CLIENT_ID = 'clientId'

function clientId(): string {
  const known = imStorage.get(CLIENT_ID)
  if (known) return known
  const made = randomId()
  imStorage.set(CLIENT_ID, made)
  return made
}

export const raise = (name: string, ...args: unknown[]): void =>
  queueMicrotask(() => bus.emit('wfc-event', writeEvent(name, args)))

/** The chat plugin of this browser; its events come over the bus as "wfc-event". */
export const chatClient = new ChatClient({ clientId: clientId(), platform: Config.getWFCPlatform(), raise })
