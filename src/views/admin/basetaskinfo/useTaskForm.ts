import { computed, ref } from 'vue'
import type { BaseTaskInfo } from '@/api/admin/sysbasetaskinfo'
import type { Column } from '@/bill/columns'
import { openPicker } from '@/bill/fields/pickers'
import { useTyped } from '@/components/form/useTyped'
import { useLoaded } from '@/components/loaded/useLoaded'
import { bus } from '@/platform/bus'
import { toast } from '@/platform/dialog'
import { leavePage } from '@/platform/pages'
import { onPageBack, usePage } from '@/platform/usePage'
import { timeFormatter } from '@/util/date'
import { tellMissing } from '@/util/prompt'
import { sameCode } from '@/util/text'
import { columns as usual, required as always } from './fields'

type TaskKey = keyof BaseTaskInfo

interface Settings {
  load: () => Promise<BaseTaskInfo>
  /** answers nothing when the task was not taken; `changes`: what was typed into it */
  store: (task: BaseTaskInfo, changes: Partial<BaseTaskInfo>) => Promise<BaseTaskInfo | null>
  /** what the user is told then: the page below need not show the task */
  done: string
  columns?: Column[]
  required?: readonly TaskKey[]
  /** what can only be looked at, besides who gives the task and its type */
  fixed?: readonly TaskKey[]
  /** a task that nobody changed is not stored */
  compares?: boolean
  /** pages to go back afterwards */
  leave?: number
}

export type TaskForm = ReturnType<typeof useTaskForm>

/** A task that is filled in: a new one, a part of another, or one that is changed. */
export function useTaskForm({
  load,
  store,
  done,
  columns = usual,
  required = always,
  fixed = [],
  compares = false,
  leave = 1,
}: Settings) {
  const page = usePage()
  const dataForm = ref<BaseTaskInfo>()
  const { begin, learn, isChanged, changes, mayLeave, saving, follow } = useTyped(dataForm)
  onPageBack(mayLeave)
  const loaded = useLoaded(() => load().then(begin), undefined)

  const readonly = new Set<string>(['submitUserName', 'taskType', 'parentName', ...fixed])
  const isReadOnly = ({ key }: Column): boolean => readonly.has(key)
  const isRequired = ({ key }: Column): boolean => required.some((one) => one === key)
  const values = computed<Record<string, unknown>>(() => ({ ...dataForm.value }))

  const checked = ref(false)
  const errors = computed<Record<string, string>>(() =>
    checked.value
      ? Object.fromEntries(
          columns
            .filter((column) => isRequired(column) && !String(values.value[column.key] ?? '').trim())
            .map(({ key, label }) => [key, `${label}不能为空`]),
        )
      : {},
  )

  const change = (changes: object): void => void Object.assign(dataForm.value ?? {}, changes)
  function take({ key, kind }: Column, row: Record<string, unknown>): void {
    if (kind.is !== 'pick') return
    const copied = Object.fromEntries(Object.entries(kind.copy).map(([name, from]) => [name, row[from] ?? '']))
    // The code of a project does not come with its choice, and the former one's must not stay
    const isOther = copied.projectId !== undefined && !sameCode(copied.projectId, dataForm.value?.projectId)
    change({
      [key]: row[kind.name] ?? '',
      ...copied,
      ...(isOther && dataForm.value?.projectCode && { projectCode: '' }),
    })
  }
  async function openPick(column: Column): Promise<void> {
    const { kind } = column
    if (kind.is !== 'pick' || !dataForm.value) return
    const row = await openPicker(kind, {}, { ...dataForm.value })
    if (row) take(column, row)
  }

  /** False when something is missing. */
  async function save(): Promise<boolean> {
    const task = dataForm.value
    if (!task) return true
    if (compares && !isChanged()) {
      toast('数据没有修改, 不需要保存.')
      return true
    }
    checked.value = true
    const missing = Object.keys(errors.value)
    if (missing.length) {
      // What stands as plain text has no place for its own sentence
      tellMissing(errors.value[missing.find((key) => readonly.has(key)) ?? ''])
      return false
    }
    const sent = { ...task, pbDate: timeFormatter(task.pbDate), pfDate: timeFormatter(task.pfDate) }
    const saved = await saving(() => store(sent, changes(sent)))
    if (saved) {
      bus.emit('taskprocessBack', saved)
      leavePage(page, leave)
      toast(done)
    }
    return true
  }

  return {
    columns,
    dataForm,
    values,
    loaded,
    errors,
    isReadOnly,
    isRequired,
    change,
    learn,
    openPick,
    clearPick: (column: Column) => take(column, {}),
    follow,
    save,
  }
}
