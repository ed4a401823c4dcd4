import { whileStoring } from '@/platform/dialog'

type Ask = (done: () => void, failed: () => void) => void

/** Whether the chat's server has done what it is asked for. */
export const isDone = (ask: Ask): Promise<boolean> =>
  new Promise((resolve) => {
    const settle = (done: boolean) => () => resolve(done)
    ask(settle(true), settle(false))
  })

/** The same while nobody leaves the page. */
export const whileAsking = (ask: Ask): Promise<boolean> => whileStoring('正在加载...', () => isDone(ask))
