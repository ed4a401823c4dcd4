/*
 * Runs the page of one task. Once the task named in the page's options is loaded, the server is
 * asked for the user's role and, where a completion is possible, whether all parts are done; the
 * buttons and the list of steps are computed from these answers. A press opens another form, the
 * list of steps, or a question whose confirmation stores a change. A stored change is announced to
 * the task lists and closes the page, while a failed one loads the task again.
 */
import { computed, ref, watch } from 'vue'
import { delObj, getIsComplate, getTaskRole, updateStateObjs, type BaseTaskInfo } from '@/api/admin/sysbasetaskinfo'
import { bus } from '@/platform/bus'
import { modal, toast, whileLoading, whileStoring } from '@/platform/dialog'
import { keepThroughReload } from '@/platform/keepThroughReload'
import { leavePage, openPage } from '@/platform/pages'
import { usePage } from '@/platform/usePage'
import { tellUnanswered } from '@/router/tellUnanswered'
import { getUserId } from '@/store/who'
import { isOnClick, isShowBtn, splitRefusal, type Handle } from './actions'
import { folder, idIn } from '../tasks'
import { useTask } from '../useTask'

/**
 * The order here is the order in which the steps are offered, and act reuses the text in its
 * question.
 */
const handles: { key: Handle; text: string; icon: string }[] = [
  { key: 'startTask', text: '开始', icon: 'advance' },
  { key: 'completedTask', text: '提交', icon: 'check' },
  { key: 'confirm', text: '审核', icon: 'stamp' },
  { key: 'terminateTask', text: '终止', icon: 'abort' },
]

/** A task that was given, with what the user may do with it. */
export function useTaskRecord() {
  const page = usePage()
  const id = idIn(page.options)
  const me = String(getUserId())

  const loaded = useTask(id)
  const task = loaded.shown
  const roles = ref('')
  const isComplate = ref(false)
  /** no answer came to what the user may do, so he is asked to try again */
  const unknown = ref(false)

  async function learn(task: BaseTaskInfo): Promise<void> {
    // Reset first, so that a yes learnt for an earlier state of the task cannot offer submission
    // while the new answer is pending.
    isComplate.value = false
    try {
      roles.value = await getTaskRole(id)
      // Passing true asks whether unfinished parts are the only thing that could still prevent
      // completion; if something else does, the second request is spared.
      if (isOnClick(task, me, roles.value, true).completedTask) isComplate.value = await getIsComplate(id)
      unknown.value = false
    } catch (error) {
      // The failure is recorded and also passed on: the watcher below swallows it, while
      // openHandle tells the user.
      unknown.value = true
      throw error
    }
  }
  watch(task, (now) => now && learn(now).catch(() => {}))

  const handle = computed(() => {
    const { value: now } = task
    const open = now && isOnClick(now, me, roles.value, isComplate.value)
    return handles.filter(({ key }) => open?.[key])
  })
  // handleBtn stays visible while the answer is unknown, because pressing it is what asks the
  // server again.
  const buttons = computed(
    () => task.value && { ...isShowBtn(task.value, me), handleBtn: unknown.value || handle.value.length > 0 },
  )

  /** Every open list of tasks follows. */
  function left(): void {
    bus.emit('taskprocessBack')
    leavePage(page)
  }
  async function changed(question: string, change: () => Promise<unknown>): Promise<void> {
    // Declining the question ends here, with nothing sent and the page left open.
    if (!(await modal({ content: question, confirmText: '确认' }))) return
    try {
      await whileStoring('正在处理...', change)
      left()
    } catch (error) {
      tellUnanswered(error)
      // It may have arrived, or somebody else was faster
      void loaded.retry()
    }
  }

  const handling = ref(false)
  async function openHandle(): Promise<void> {
    // After a successful retry the computed handle already reflects the new role, so the next line
    // can judge by it.
    if (unknown.value && task.value) await whileLoading('正在加载...', learn(task.value))
    if (handle.value.length) handling.value = true
    else toast('现在没有可以处理的事项')
  }

  const open = (name: string, operateType = 'view') => openPage(`${folder}/${name}`, { operateType, id })
  async function split(): Promise<void> {
    // The role is asked for afresh, since roles may be empty or outdated after a failed learn. A
    // failed request rejects and no form is opened.
    const refusal = task.value && splitRefusal(task.value, await whileLoading('正在加载...', getTaskRole(id)))
    if (refusal) toast(refusal)
    else open('formSplit')
  }
  // The keys match those of buttons. The entries that ask the server first catch their own
  // failures, as a press is not expected to be awaited.
  const press: Record<string, () => unknown> = {
    forwardBtn: () => open('formForward'),
    taskEditBtn: () => open('formForward', 'edit'),
    dailyBtn: () => open('formDaily'),
    splitBtn: () => split().catch(tellUnanswered),
    handleBtn: () => openHandle().catch(tellUnanswered),
    delBtn: () => changed('是否删除选择的任务吗?', () => delObj(id)),
  }

  /** the sheet in which a completion is reported or reviewed */
  const sheet = ref<'completedTask' | 'confirm'>()
  // The callback reads the sheet's value at the time it is called; what comes back decides which
  // sheet is open at the start.
  sheet.value = keepThroughReload(() => sheet.value)
  // Completing and reviewing need words from the user and so open a sheet; starting and
  // terminating need only a confirmation.
  function act(key: Handle): void {
    if (key === 'completedTask' || key === 'confirm') sheet.value = key
    else {
      // For startTask the word is 开始, which makes the question 是否开始选择的任务吗?
      const word = handles.find((one) => one.key === key)?.text
      void changed(`是否${word}选择的任务吗?`, () => updateStateObjs(id, key))
    }
  }

  return { loaded, task, buttons, handle, handling, press, sheet, act, left }
}
