import { computed, reactive, watch } from 'vue'
import type { BillRecord } from '@/api/types'
import { billFormMixin } from '@/components/process/billFormMixin'
import { isRead, taskOf } from '@/components/process/pageTask'
import { usePage } from '@/platform/usePage'
import { holdsPost } from '@/store/who'
import { validatenull } from '@/util/validate'
import { columnsOf, isBlock, requiredAt, type Column } from '../columns'
import { applies, type AnyForm, type AnyRule, type At, type Query } from '../define'
import { linesIn, lineSettings, type Draft, type Line } from './draft'
import { draftOrReturned, isCreator } from '../rules'
import { EDITING, PROCESSING } from '@/util/states'
import { sectionsOf } from './sections'
import { useAt } from '../useAt'

export type BillRights = ReturnType<typeof useBillRights>

/** Who may see, change and send on what: by the document's state, its approval and the rules of its definition. */
export function useBillRights({ bill, columns, dataForm, status, approvalSwitch, beside, taken }: Draft) {
  const form: AnyForm = bill.form ?? {}
  const page = usePage()
  const viewing = isRead(page) || (page.options.operateType === 'view' && form.viewing !== 'ignored')
  const stores = form.saveOrUpdate !== false && !isRead(page) && (!viewing || form.viewing === false)

  const course = computed(() => ({
    state: String(dataForm.value.billStateId ?? EDITING),
    approvalSwitch: approvalSwitch.value,
    business: Boolean(dataForm.value.business),
  }))
  const inApproval = computed(() => bill.processDefKey !== false && billFormMixin.btnState(course.value))

  /** A gap stays open while it is being filled: only a record that arrives is looked at. */
  const gaps = reactive(new Set<string>())
  watch(
    dataForm,
    (record) => columns.forEach(({ key, fillable }) => fillable && validatenull(record[key]) && gaps.add(key)),
    { flush: 'sync' },
  )

  const came = computed(() => JSON.parse(taken.value || '{}') as Query)
  /** all that is known before the form itself has answered whether it can be edited */
  const opened = computed(useAt(() => ({ approval: inApproval.value, gaps, came: came.value, page: beside.value })))
  const known = computed<At>(() => ({ ...opened.value, editable: editable.value }))
  const at = (): At => known.value

  const isAuthor = (record: Pick<BillRecord, 'createUserId'> = dataForm.value): boolean =>
    applies(form.author, isCreator(record, opened.value), record, opened.value)

  const editable = computed<boolean>(() => {
    if (viewing || form.saveOrUpdate === false || status.value !== 'ready') return false
    if (form.editable !== undefined) return applies(form.editable, true, dataForm.value, opened.value)
    if (form.returned) return draftOrReturned(bill.startNodeKey, isAuthor)(dataForm.value, opened.value)
    return isAuthor() && dataForm.value[bill.state ?? 'billStateId'] === EDITING
  })

  const situation = computed(() => ({ ...course.value, creator: isAuthor() }))
  const submits = computed(
    () =>
      stores &&
      !(page.options.taskId ?? taskOf(page).taskId) &&
      applies(form.submit, billFormMixin.btnIsdis(situation.value), dataForm.value, at()),
  )
  const holdsTask = computed(
    () => course.value.state === PROCESSING && Boolean(taskOf(page).taskId) && holdsPost(page.options.psmId),
  )
  /** Only these are asked what a field, a section or a cell opens for itself. */
  const writes = computed(() => stores && !viewing && (editable.value || holdsTask.value || submits.value))

  // ---- fields

  const ruleOf = (key: string): AnyRule => form.rules?.[key] ?? {}
  const asked = (
    rule: 'visible' | 'editable' | 'required' | 'starred' | 'marked',
    key: string,
    usual: boolean,
  ): boolean => applies(ruleOf(key)[rule], usual, dataForm.value, at())

  const sectionRules = new Map(
    sectionsOf(columns, form.sections).flatMap(({ columns, rule }) => columns.map(({ key }) => [key, rule])),
  )
  const bySection = (rule: 'visible' | 'editable', key: string, usual: boolean): boolean =>
    applies(sectionRules.get(key)?.[rule], usual, dataForm.value, at())

  const fixed = new Set(columns.flatMap((column) => (column.fixed ? column.key : [])))
  const isFixed = (key: string): boolean => fixed.has(key) && !(gaps.has(key) && isRequired(key))
  const isVisible = (key: string): boolean => bySection('visible', key, true) && asked('visible', key, true)
  const isMarked = (key: string): boolean => asked('marked', key, false)
  const isStarred = (key: string): boolean => isRequired(key) || asked('starred', key, false)
  const demanded = new Set([
    ...(form.required ?? []),
    ...columns.flatMap((column) => (requiredAt(column, form.required, columns).length ? column.key : [])),
  ])
  const isRequired = (key: string): boolean =>
    bySection('editable', key, true) && asked('required', key, demanded.has(key))
  /** without a key: the form as a whole */
  const isReadOnly = (key?: string): boolean =>
    key
      ? !writes.value || !asked('editable', key, !isFixed(key) && bySection('editable', key, editable.value))
      : !editable.value

  /** Whether a cell of a line can be filled in: by its own rule, else with the list. Lists inside it are only shown. */
  function isTyped(list: string, column: Column, line: Line): boolean {
    if (isBlock(column)) return false
    const { key, fixed } = column
    const { add, editable: some, rules = {} } = lineSettings(bill, list)
    const usual = !isReadOnly(list) && !fixed && (some?.includes(key) ?? add === true)
    return writes.value && applies((rules as Record<string, AnyRule>)[key]?.editable, usual, line, dataForm.value, at())
  }

  function opensAny(): boolean {
    return columns.some(({ key, kind }) => {
      if (kind.is === 'hidden' || !isVisible(key)) return false
      if (!isReadOnly(key) || kind.is !== 'lines') return !isReadOnly(key)
      const cells = columnsOf(kind.columns)
      return linesIn(dataForm.value, key).some((line) => cells.some((cell) => isTyped(key, cell, line)))
    })
  }
  /** The rules of fields read a record, so none is asked before it is there. */
  const canChange = computed(() => status.value === 'ready' && (editable.value || opensAny()))

  // ---- buttons

  const deletes = computed(
    () => Boolean(form.remove) && editable.value && situation.value.state === EDITING && Boolean(dataForm.value.id),
  )

  const drafts = computed(
    () =>
      stores &&
      dataForm.value[bill.state ?? 'billStateId'] === EDITING &&
      (editable.value || submits.value || situation.value.creator),
  )

  return {
    at,
    isAuthor,
    editable,
    canChange,
    isVisible,
    isReadOnly,
    isRequired,
    isMarked,
    isStarred,
    isTyped,
    /** whether this page can store the document at all */
    stores,
    submits,
    holdsTask,
    /** whether the document is a draft that this user may store or send on */
    drafts,
    /** whether he gives it the dates that it lacks, also after it was sent back */
    dates: computed(() => drafts.value || (editable.value && situation.value.creator)),
    deletes,
    inApproval,
    approves: computed(
      () =>
        inApproval.value &&
        billFormMixin.processIsdis(situation.value) &&
        applies(form.approves, true, dataForm.value, at()),
    ),
  }
}
