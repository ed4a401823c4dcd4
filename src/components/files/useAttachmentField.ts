import { computed, ref, shallowReactive, watch, type Ref } from 'vue'
import { getFiles } from '@/api/admin/file'
import { toAttachment, type Attachment } from './attachment'

const split = (text: string | null | undefined): string[] => (text ? text.split(',').filter(Boolean) : [])

/**
 * The files behind a field that holds their ids, joined by ",". The text is the truth: only `add` and `remove` change
 * it, and what cannot be shown just now is kept in it.
 */
export function useAttachmentField(ids: Ref<string | null | undefined>) {
  const known = shallowReactive(new Map<string, Attachment>())
  /** what the server was asked for; an id that it does not know is not asked for again */
  const asked = new Set<string>()
  const state = ref<'ready' | 'loading' | 'failed'>('ready')
  const files = computed(() => split(ids.value).flatMap((id) => known.get(id) ?? []))
  let call = 0

  async function resolve(): Promise<void> {
    const mine = ++call
    const missing = split(ids.value).filter((id) => !known.has(id) && !asked.has(id))
    state.value = missing.length ? 'loading' : 'ready'
    if (!missing.length) return
    try {
      for (const file of await getFiles(missing.join(','))) known.set(file.id, toAttachment(file))
      for (const id of missing) asked.add(id)
      if (mine === call) state.value = 'ready'
    } catch {
      if (mine === call) state.value = 'failed'
    }
  }

  function add(file: Attachment): void {
    known.set(file.id, file)
    ids.value = [...split(ids.value), file.id].join(',')
  }

  function remove(id: string): void {
    ids.value = split(ids.value)
      .filter((one) => one !== id)
      .join(',')
  }

  watch(ids, resolve, { immediate: true })

  return { ids, files, state, add, remove, resolve }
}
