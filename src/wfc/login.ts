import { getStore, removeStore, setStore } from '@/store/entries'

/** Who uses the chat. The answers of its servers follow once they have accepted him. */
interface ChatLogin {
  imOpenId: string
  userId?: string
  token?: string
  /** for the application server, as are the headers that the business back end asks for */
  authToken?: string
  headers?: Record<string, string>
}

const name = 'chatLogin'

export const readLogin = (): ChatLogin | undefined => getStore<ChatLogin>({ name })
export const writeLogin = (login: ChatLogin): void => setStore({ name, content: login })
export const removeLogin = (): void => removeStore({ name })
