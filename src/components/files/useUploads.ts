import { computed, nextTick, onScopeDispose, reactive, shallowReactive } from 'vue'
import { uploadFile } from '@/api/admin/file'
import type { SysFile } from '@/api/types'
import { toast } from '@/platform/dialog'
import { reasonOf } from '@/router/tellUnanswered'
import { isDrawable, kindOf } from '@/util/fileKind'

/** A file on its way to the server. */
export interface UploadItem {
  /** our own number: two photos may have one name */
  key: number
  name: string
  /** where the picture can be seen before the server has it */
  picture: string
  percent: number
  /** why it stopped; empty while it goes on */
  failure: string
  /** another try may succeed */
  repeatable: boolean
}

export interface UploadRules {
  /** "image" or "video": nothing else is taken */
  media?: string
  /** how many more may be added */
  room?: number
  segmented?: boolean
}

const LIMIT_MB = 100
const AT_ONCE = 3
const MEDIA: Record<string, { accept: string; kind: string; refusal: string }> = {
  image: { accept: 'image/*', kind: 'picture', refusal: '这里只能上传图片' },
  video: { accept: 'video/*', kind: 'video', refusal: '这里只能上传视频' },
}

/** The `accept` of a file input for that medium. */
export const acceptOf = (media = ''): string => MEDIA[media]?.accept ?? ''

function refusalOf(file: File, media = ''): string {
  const rule = MEDIA[media]
  if (rule && !file.type.startsWith(`${media}/`) && kindOf(file.name) !== rule.kind) return rule.refusal
  if (!file.size) return '文件是空的'
  return file.size > LIMIT_MB * 1024 * 1024 ? `文件超过 ${LIMIT_MB} MB` : ''
}

/**
 * Sends chosen files, a few at once. Each stands for itself: one that fails waits to be tried again or removed while
 * the others go on. `stored` hears of them in the order in which they were chosen, and then they leave `uploads`.
 */
export function useUploads(rules: () => UploadRules, stored: (file: SysFile) => void) {
  const uploads = reactive<UploadItem[]>([])
  const waiting: UploadItem[] = []
  const sources = new Map<number, File>()
  const running = new Map<number, AbortController>()
  /** what the server has, until those before it are there, too */
  const arrived = new Map<number, SysFile>()
  /** pictures of stored files that need not be fetched again, by file id */
  const pictures = shallowReactive(new Map<string, string>())
  const addresses = new Set<string>()
  let last = 0

  function drop(key: number): void {
    const index = uploads.findIndex((item) => item.key === key)
    if (index >= 0) uploads.splice(index, 1)
    sources.delete(key)
    arrived.delete(key)
  }

  /** One after the other: a form that gets two at once keeps only the second. */
  async function handOn(): Promise<void> {
    const first = uploads.find(({ failure }) => !failure)
    const file = first && arrived.get(first.key)
    if (!file) return
    if (first.picture) pictures.set(file.id, first.picture)
    drop(first.key)
    stored(file)
    await nextTick()
    void handOn()
  }

  async function transfer(item: UploadItem): Promise<void> {
    const control = new AbortController()
    running.set(item.key, control)
    try {
      const file = await uploadFile(sources.get(item.key)!, item.name, {
        segmented: rules().segmented,
        mainPost: true,
        signal: control.signal,
        // The last percent is the server's answer
        onProgress: (percent) => (item.percent = Math.min(percent, 99)),
      })
      if (control.signal.aborted) return
      item.percent = 100
      arrived.set(item.key, file)
    } catch (error) {
      if (control.signal.aborted) return
      item.failure = reasonOf(error) || '网络异常，请稍后重试'
      toast('上传失败')
    } finally {
      running.delete(item.key)
      void handOn()
      next()
    }
  }

  function next(): void {
    while (running.size < AT_ONCE && waiting.length) void transfer(waiting.shift()!)
  }

  function add(files: File[]): void {
    const { media, room = Infinity } = rules()
    if (files.length > room) toast(`最多还能添加 ${room} 个文件`)
    for (const file of files.slice(0, room)) {
      const failure = refusalOf(file, media)
      const picture = isDrawable(file.name) ? URL.createObjectURL(file) : ''
      if (picture) addresses.add(picture)
      uploads.push({ key: ++last, name: file.name, picture, percent: 0, failure, repeatable: !failure })
      if (failure) continue
      sources.set(last, file)
      waiting.push(uploads.at(-1)!)
    }
    next()
  }

  function retry(item: UploadItem): void {
    item.failure = ''
    item.percent = 0
    waiting.push(item)
    next()
  }

  function remove(item: UploadItem): void {
    const index = waiting.indexOf(item)
    if (index >= 0) waiting.splice(index, 1)
    running.get(item.key)?.abort()
    drop(item.key)
    void handOn()
  }

  onScopeDispose(() => {
    waiting.length = 0
    for (const control of running.values()) control.abort()
    for (const address of addresses) URL.revokeObjectURL(address)
  })

  /** Some file is still on its way, or waits for another try. */
  const busy = computed(() => uploads.some((item) => !item.failure || item.repeatable))

  return { uploads, pictures, busy, add, retry, remove }
}
