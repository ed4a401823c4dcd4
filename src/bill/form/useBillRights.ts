import { computed } from 'vue'
import { billFormMixin } from '@/components/process/billFormMixin'
import { usePage } from '@/platform/usePage'
import { columnsOf, idBehind, isBlock, type Column } from '../columns'
import { applies, type AnyForm, type AnyRule, type At } from '../define'
import { linesIn, lineSettings, type Draft, type Line } from './draft'
import { draftOrReturned, isCreator } from '../rules'
import { EDITING } from '@/util/states'
import { sectionsOf } from './sections'
import { useAt } from '../useAt'

export type BillRights = ReturnType<typeof useBillRights>

/** Who may see, change and send on what: by the document's state, its approval and the rules of its definition. */
export function useBillRights({ bill, columns, dataForm, status, approval, beside }: Draft) {
  const form: AnyForm = bill.form ?? {}
  const viewing = usePage().options.operateType === 'view' && form.viewing !== 'ignored'

  const course = computed(() => ({
    state: String(dataForm.value.billStateId ?? EDITING),
    approval: approval.value,
    business: dataForm.value.business === true,
  }))
  const inApproval = computed(() => bill.processDefKey !== false && billFormMixin.btnState(course.value))

  /** all that is known before the form itself has answered whether it can be edited */
  const opened = computed(useAt(() => ({ approval: inApproval.value, page: beside.value })))
  const known = computed<At>(() => ({ ...opened.value, editable: editable.value }))
  const at = (): At => known.value

  const editable = computed<boolean>(() => {
    if (viewing || form.saveOrUpdate === false || status.value !== 'ready') return false
    if (form.editable !== undefined) return applies(form.editable, true, dataForm.value, opened.value)
    if (form.returned) return draftOrReturned(bill.startNodeKey)(dataForm.value, opened.value)
    return isCreator(dataForm.value, opened.value) && dataForm.value[bill.state ?? 'billStateId'] === EDITING
  })

  // ---- fields

  const ruleOf = (key: string): AnyRule => form.rules?.[key] ?? {}
  const asked = (rule: 'visible' | 'editable' | 'required' | 'marked', key: string, usual: boolean): boolean =>
    applies(ruleOf(key)[rule], usual, dataForm.value, at())

  const sectionRules = new Map(
    sectionsOf(columns, form.sections).flatMap(({ columns, rule }) => columns.map(({ key }) => [key, rule])),
  )
  const bySection = (rule: 'visible' | 'editable', key: string, usual: boolean): boolean =>
    applies(sectionRules.get(key)?.[rule], usual, dataForm.value, at())

  const fixed = new Set(columns.flatMap((column) => (column.fixed ? column.key : [])))
  const isVisible = (key: string): boolean => bySection('visible', key, true) && asked('visible', key, true)
  const isMarked = (key: string): boolean => asked('marked', key, false)
  const isRequired = (key: string): boolean =>
    bySection('editable', key, true) &&
    asked('required', key, Boolean(form.required?.includes(key) || idBehind(key, form.required)))
  /** without a key: the form as a whole */
  const isReadOnly = (key?: string): boolean =>
    key
      ? viewing || !asked('editable', key, !fixed.has(key) && bySection('editable', key, editable.value))
      : !editable.value

  /** Whether a cell of a line can be filled in: by its own rule, else with the list. Lists inside it are only shown. */
  function isTyped(list: string, column: Column, line: Line): boolean {
    if (isBlock(column)) return false
    const { key, fixed } = column
    const { add, editable: some, rules = {} } = lineSettings(bill, list)
    const usual = !isReadOnly(list) && !fixed && (some?.includes(key) ?? add === true)
    return !viewing && applies((rules as Record<string, AnyRule>)[key]?.editable, usual, line, dataForm.value, at())
  }

  const canChange = computed(
    () =>
      editable.value ||
      columns.some(({ key, kind }) => {
        if (kind.is === 'hidden' || !isVisible(key)) return false
        if (!isReadOnly(key) || kind.is !== 'lines') return !isReadOnly(key)
        const cells = columnsOf(kind.columns)
        return linesIn(dataForm.value, key).some((line) => cells.some((cell) => isTyped(key, cell, line)))
      }),
  )

  // ---- buttons

  const situation = computed(() => ({ ...course.value, creator: isCreator(dataForm.value, opened.value) }))
  const stores = form.saveOrUpdate !== false && (!viewing || form.viewing === false)
  const submits = computed(
    () => stores && applies(form.submit, billFormMixin.btnIsdis(situation.value), dataForm.value, at()),
  )
  const deletes = computed(
    () => Boolean(form.remove) && editable.value && situation.value.state === EDITING && Boolean(dataForm.value.id),
  )

  return {
    at,
    editable,
    canChange,
    isVisible,
    isReadOnly,
    isRequired,
    isMarked,
    isTyped,
    /** whether this page can store the document at all */
    stores,
    submits,
    deletes,
    inApproval,
    approves: computed(() => inApproval.value && billFormMixin.processIsdis(situation.value)),
  }
}
