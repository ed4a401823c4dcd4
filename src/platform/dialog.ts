import { reactive } from 'vue'
import { holdPage, inFront, topPage, type Page } from './pages'

export interface ModalOptions {
  title?: string
  content: string
  confirmText?: string
  cancelText?: string
  showCancel?: boolean
}

interface Modal extends Required<ModalOptions> {
  percent?: number
  answer(confirmed: boolean): void
  /** the back key: a question that has to be answered stays */
  dismiss(): void
}

/** What lies over all pages; `Overlays.vue` draws it. */
export const overlays = reactive({
  toast: '',
  /** each shows as long as its page does */
  loading: [] as { id: number; text: string; masks: boolean; page?: number }[],
  modals: [] as Modal[],
})

let toastTimer: ReturnType<typeof setTimeout> | undefined
/** what was achieved, as long as it shows */
let achieved = ''
let waits = 0

export function toast(text: string, milliseconds = 2000): void {
  clearTimeout(toastTimer)
  overlays.toast = [achieved, text].filter(Boolean).join('\n')
  toastTimer = setTimeout(() => (overlays.toast = achieved = ''), milliseconds)
}

/** What fails right after a success stands below it, and does not hide it. */
export function toastSuccess(text: string): void {
  achieved = ''
  toast(text)
  achieved = text
}

/** Waits may overlap: each ends its own. */
async function waiting<T>(
  text: string,
  work: Promise<T> | (() => Promise<T>),
  masks: boolean,
  page?: Page,
): Promise<T> {
  const id = ++waits
  overlays.loading.push({ id, text, masks, page: page?.id })
  try {
    return await (typeof work === 'function' ? work() : work)
  } finally {
    overlays.loading = overlays.loading.filter((wait) => wait.id !== id)
  }
}

/**
 * Masks the page while it waits for an answer, whatever that is. The work runs to its end, but what was to follow it ends
 * with the page: it goes on when the page is on top, and `PageLeft` stops it once the page was left. A search shows only
 * the words: whoever is typing must be able to go on.
 */
export async function whileLoading<T>(
  text: string,
  work: Promise<T> | (() => Promise<T>),
  { masks = true } = {},
): Promise<T> {
  const page = topPage()
  try {
    return await waiting(text, work, masks, page)
  } finally {
    if (page) await inFront(page)
  }
}

/** The same for a change on its way to the server: until the answer has come, nobody leaves the page. */
export async function whileStoring<T>(text: string, work: Promise<T> | (() => Promise<T>)): Promise<T> {
  const page = topPage()
  const stay = () => {}
  if (page) holdPage(page, stay, true)
  try {
    return await waiting(text, work, true, page)
  } finally {
    if (page) holdPage(page, stay, false)
  }
}

/** True when the user confirmed. */
export function modal(options: ModalOptions): Promise<boolean> {
  return new Promise((resolve) => {
    const entry: Modal = {
      title: '提示',
      confirmText: '确定',
      cancelText: '取消',
      showCancel: true,
      ...options,
      answer(confirmed) {
        overlays.modals = overlays.modals.filter((one) => one.answer !== entry.answer)
        resolve(confirmed)
      },
      dismiss() {
        if (entry.showCancel) entry.answer(false)
      },
    }
    overlays.modals.push(entry)
  })
}

/** A dialog with a progress bar, until it is closed. With `cancel` the user may stop the work. */
export function showProgress(title: string, content: string, cancel?: () => void) {
  const stop = (): void => cancel?.()
  const buttons = { confirmText: '', cancelText: '取消', showCancel: !!cancel, answer: stop, dismiss: stop }
  const entry = reactive<Modal>({ title, content, percent: 0, ...buttons })
  overlays.modals.push(entry)
  return {
    move: (percent: number): void => void (entry.percent = percent),
    close: (): void => void (overlays.modals = overlays.modals.filter((one) => one !== entry)),
  }
}
