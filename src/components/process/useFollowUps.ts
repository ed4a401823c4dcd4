import { ref, watch } from 'vue'
import { getTaskConfig, initTaskConfig, type TaskConfig, type TaskSource } from '@/api/activiti/approval'
import { getLoad } from '@/api/activiti/taskConfig'
import { whileLoading } from '@/platform/dialog'
import type { keptWith } from './keptWith'
import { useGivingOut, type Tried } from './useGivingOut'

interface ChosenTasks {
  /** what the server offered then */
  offered: string
  taskList: TaskConfig[]
  rememberConfigTask: boolean
}

/** The tasks that a decision gives to others. Another service keeps them, and one can decide without it. */
export function useFollowUps({ part }: ReturnType<typeof keptWith>, action: string) {
  const taskList = ref<TaskConfig[]>([])
  const showTaskList = ref(false)
  const rememberConfigTask = ref(true)
  const state = ref<'loading' | 'ready' | 'failed'>('loading')
  const kept = part<ChosenTasks>(`${action} tasks`)
  const givingOut = useGivingOut(part<Tried>(`${action} given`))
  /** empty while nothing is the user's own choice */
  let offered = ''
  let loading = Promise.resolve()

  const keep = (): void =>
    kept.write({ offered, taskList: taskList.value, rememberConfigTask: rememberConfigTask.value })
  watch([taskList, rememberConfigTask], () => offered && keep(), { deep: true, flush: 'sync' })

  function show(chosen: ChosenTasks): void {
    offered = ''
    rememberConfigTask.value = chosen.rememberConfigTask
    taskList.value = chosen.taskList
    offered = chosen.offered
    // No task is given out unseen
    showTaskList.value ||= chosen.taskList.length > 0
    state.value = 'ready'
  }

  async function read(): Promise<void> {
    state.value = 'loading'
    try {
      const [configs, first] = await Promise.all([getLoad().catch(() => undefined), initTaskConfig()])
      // The picker asks again for what there is to choose from
      showTaskList.value = !configs || configs.length > 0
      const fresh = { offered: JSON.stringify(first), taskList: first, rememberConfigTask: true }
      const left = kept.read()
      show(left?.offered === fresh.offered ? left : fresh)
    } catch {
      state.value = 'failed'
    }
  }
  const load = (): Promise<void> => (loading = read())

  return {
    taskList,
    showTaskList,
    rememberConfigTask,
    state,
    load,
    /** Whether the approver has seen what he gives out. */
    async seen(): Promise<boolean> {
      if (state.value !== 'loading') return true
      await whileLoading('加载中', loading)
      return !taskList.value.length
    },
    keep,
    /** After a decision what was kept with it stands again, whatever is offered by now. */
    resume(): void {
      const left = kept.read()
      if (left) show(left)
    },
    /** Tasks that were listed stay as they were filled in; new ones are made ready for this document. */
    async choose(chosen: TaskConfig[], source: TaskSource): Promise<void> {
      const listed = new Set(taskList.value.map(({ id }) => String(id)))
      const ids = new Set(chosen.map(({ id }) => String(id)))
      const configs = chosen.filter(({ id }) => !listed.has(String(id)))
      const more = configs.length ? await whileLoading('加载中', getTaskConfig({ ...source, configs })) : []
      taskList.value = [...taskList.value.filter(({ id }) => ids.has(String(id))), ...more]
    },
    /** Without what was remembered, nothing is to be remembered in its place. */
    giveOut: (source: TaskSource): Promise<void> =>
      givingOut.giveOut({
        ...source,
        rememberConfigTask: state.value === 'ready' && rememberConfigTask.value,
        task: taskList.value,
      }),
    /** the tasks may have been given out, though no answer came */
    unanswered: givingOut.unanswered,
  }
}
