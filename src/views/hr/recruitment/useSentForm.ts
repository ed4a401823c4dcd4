import { computed, ref, type Ref } from 'vue'
import { useTyped } from '@/components/form/useTyped'
import { useLoaded } from '@/components/loaded/useLoaded'
import { bus } from '@/platform/bus'
import { toast } from '@/platform/dialog'
import { leavePage } from '@/platform/pages'
import { onPageBack, usePage } from '@/platform/usePage'
import { askToComplete, tellMissing } from '@/util/prompt'

interface Settings<R> {
  /** nothing: there is nothing to show */
  load(): Promise<R | undefined>
  readonly?: boolean
  /** the fields that have to be filled in */
  labels?: Partial<Record<keyof R, string>>
  /** why it cannot be sent; asked before the fields are */
  refusal?(record: R): string | false
  /** whether the server holds the record as it was loaded, so that sending it unchanged is of no use */
  isStored?(record: R): boolean
  send(record: R): Promise<unknown>
  done: string
}

/** A form without drafts and approval: it is filled in and sent, or looked at. */
export function useSentForm<R extends object>(settings: Settings<R>) {
  const { load, readonly = false, refusal, isStored, send, done } = settings
  const labels: Partial<Record<keyof R, string>> = settings.labels ?? {}
  const page = usePage()

  const record: Ref<R | undefined> = ref()
  const { begin, learn, isChanged, mayLeave, saving, follow } = useTyped(record, { readonly: () => readonly })
  onPageBack(mayLeave)
  const loaded = useLoaded(async () => {
    const found = await load()
    if (found) begin(found)
    return true
  }, undefined)
  const change = (changes: Partial<R>): void => void Object.assign(record.value ?? {}, changes)

  const checked = ref(false)
  const textOf = (key: keyof R): string => String(record.value?.[key] ?? '')
  const missing = computed(() => (Object.keys(labels) as (keyof R)[]).filter((key) => !textOf(key).trim()))

  /** What the control of a field is given. */
  const field = (key: keyof R) => ({
    label: labels[key] ?? '',
    value: textOf(key),
    required: true,
    readonly,
    error: checked.value && missing.value.includes(key) ? `${labels[key]}不能为空` : undefined,
    onChange: (value: string) => change({ [key]: value } as Partial<R>),
  })

  async function submitHandle(): Promise<void> {
    const filled = record.value
    if (!filled) return
    checked.value = true
    const reason = refusal?.(filled)
    if (reason || missing.value.length) return tellMissing(reason || undefined)
    if (!(await askToComplete())) return
    if (isStored?.(filled) && !isChanged()) return toast('数据没有修改, 不需要保存.')
    if (!(await saving(() => send(filled).then(() => true)))) return
    bus.emit('formBack')
    leavePage(page)
    toast(done)
  }

  return { loaded, record, readonly, change, learn, field, saving, follow, submitHandle }
}
