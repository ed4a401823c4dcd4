/*
 * Drives the page of one work report from loading through editing to saving. A stored report is
 * fetched and cut to its reader, while a new one is filled with the tasks gathered for its period.
 * Both end up in `dataForm`, and pickers and task events alter it through `change`. Submitting
 * checks the statement, then either adds the report or lays the changes over a freshly read one,
 * and finally emits `formBack` and leaves the page.
 */
import { computed, onBeforeUnmount, ref } from 'vue'
import { getWorkReports, SUBMITTED } from '@/api/activiti/work'
import { existing } from '@/api/client'
import {
  addObj,
  getObj,
  getTaskByExecuteUserId,
  putObj,
  type HrReportDaily,
  type Recipient,
  type ReportedTask,
} from '@/api/hr/HrReportDaily'
import { useTyped } from '@/components/form/useTyped'
import { useLoaded } from '@/components/loaded/useLoaded'
import { pick } from '@/components/picker/pick'
import { bus } from '@/platform/bus'
import { toast } from '@/platform/dialog'
import { leavePage, openPage, pageStack } from '@/platform/pages'
import { onPageBack, usePage } from '@/platform/usePage'
import { byKeys, NEWEST_FIRST, useAdding } from '@/router/useAdding'
import { getCurrPsmInfo } from '@/store/who'
import { tellMissing } from '@/util/prompt'
import {
  amended,
  asReadBy,
  copiedIn,
  copiedTo,
  newReport,
  nextTasks,
  presentTasks,
  withDispatchers,
  wordsOf,
} from './report'

/** A work report that its reporter writes, or that somebody reads. */
export function useReport() {
  const page = usePage()
  const { id, dataId, operateType, reportingType = '' } = page.options
  const userId = String(getCurrPsmInfo()?.userId ?? '')

  const dataForm = ref<HrReportDaily>()
  // Until the report has loaded there is no creator to compare, so the page starts out read-only.
  const isReadOnly = computed(() => operateType === 'view' || String(dataForm.value?.createUserId) !== userId)
  const { begin, isChanged, changes, mayLeave, saving } = useTyped(dataForm, { readonly: () => isReadOnly.value })
  onPageBack(mayLeave)
  /** beside the report: a new comment is no change to it */
  const comments = ref<HrReportDaily['evaluationContents']>()
  // The copied recipients as loaded. Read marks are looked up here, so someone who is removed and
  // picked again before saving keeps his mark.
  let detailInitialList: Recipient[] = []

  async function read(): Promise<HrReportDaily> {
    const stored = id || dataId
    if (stored) return asReadBy(userId, await existing(getObj(stored)))
    const report = newReport(reportingType)
    // The period has to exist before the tasks can be asked for, hence the report is made first
    // and its tasks are laid over it.
    return { ...report, ...presentTasks(await getTaskByExecuteUserId(report.startTime, report.endTime)) }
  }
  const loaded = useLoaded(async () => {
    const report = await read()
    detailInitialList = copiedIn(report)
    comments.value = report.evaluationContents
    begin(report)
  }, undefined)

  // Before the report has loaded, the values go into a throwaway object and are lost.
  const change = (given: Partial<HrReportDaily>): void => void Object.assign(dataForm.value ?? {}, given)

  // Stays false until the first submit, so an untouched form shows no error. From then on the
  // message comes and goes as the user types.
  const checked = ref(false)
  const needsStatement = computed(() => dataForm.value?.sysBaseTaskinfoListPresent.length === 0)
  const error = computed(() => {
    const report = dataForm.value
    const missing = report && checked.value && needsStatement.value && !report.todayTaskConditionStatement
    return missing ? `${wordsOf(report).present}任务情况说明不能为空` : undefined
  })

  const add = useAdding<HrReportDaily>({
    add: addObj,
    // The rows are narrowed to those this user created.
    async newest() {
      const { records } = await getWorkReports({ ...NEWEST_FIRST, sign: SUBMITTED })
      return records.filter((row) => String(row.createUserId) === userId)
    },
    read: getObj,
    differing: byKeys('reportingType', 'todayTaskConditionStatement', 'tomorrowTaskConditionStatement'),
    // Where both have a field, the value from `since` wins.
    amend: (since, stored) => putObj({ ...stored, ...since }),
  })

  async function submitHandle(): Promise<void> {
    const report = dataForm.value
    if (!report) return
    // Must be set before `error` is read, since the computed value stays undefined while `checked`
    // is false.
    checked.value = true
    if (error.value) return tellMissing()
    // The gathered tasks alone make a new report
    if (report.id && !isChanged()) return toast('数据没有修改, 不需要保存.')
    const stored = await saving(async () => {
      // The report is read again right before it is written, so comments and read marks left since
      // the page opened survive and only the reporter's own changes go on top. As its creator he
      // gets the full task list from `asReadBy`, so none is dropped by the write.
      if (report.id) await putObj(amended(asReadBy(userId, await existing(getObj(report.id))), changes()))
      else await add(withDispatchers(report))
      return true
    })
    // Without the `true` from the callback the page stays open and keeps what was typed.
    if (!stored) return
    bus.emit('formBack')
    leavePage(page)
  }

  const copyTo = (users: Parameters<typeof copiedTo>[0]) => change(copiedTo(users, detailInitialList))
  async function selectUser(): Promise<void> {
    const selectData = dataForm.value && copiedIn(dataForm.value).map((row) => row.recipientUserId)
    const users = await pick(() => import('@/components/picker/SelectUsers.vue'), { selectData })
    // A picker that returns nothing leaves the recipients as they were, whereas an empty selection
    // clears them.
    if (users) copyTo(users)
  }

  const planned = () => dataForm.value?.sysBaseTaskinfoListNextTime ?? []
  async function changeTasks(): Promise<void> {
    const tasks = await pick(() => import('./SelectTasks.vue'), { executeUserId: userId, selectedData: planned() })
    if (tasks) change(nextTasks(tasks))
  }
  function takeNewTask(made?: object): void {
    const task = made as ReportedTask | undefined
    // The event reaches every listening report page, so a task is taken only if this page lies
    // directly beneath the top one when the event arrives.
    const madeHere = pageStack().at(-2) === page
    // `executeUserId` may list several ids. Splitting compares whole ones, so user 7 is found in
    // "12,7" but not in "17".
    if (madeHere && task && String(task.executeUserId).split(',').includes(userId))
      change(nextTasks([...planned(), task]))
  }
  bus.on('taskprocessBack', takeNewTask)
  // `off` needs the same function that was given to `on`; otherwise a page already left would go
  // on taking tasks.
  onBeforeUnmount(() => bus.off('taskprocessBack', takeNewTask))

  return {
    dataForm,
    comments,
    loaded,
    isReadOnly,
    needsStatement,
    error,
    change,
    submitHandle,
    selectUser,
    copyTo,
    changeTasks,
    addTask: () => openPage('/views/admin/basetaskinfo/formAdd', { operateType: 'add' }),
    // Goes through `nextTasks` so that `nextTimeTaskId` loses the id along with the task.
    removeTask: ({ id: gone }: ReportedTask) => change(nextTasks(planned().filter((task) => task.id !== gone))),
  }
}
