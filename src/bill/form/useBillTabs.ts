/*
 * Sorts the form's columns into tabs, as the form's own layout or the usual one says, and
 * recomputes them when the record or status changes. A newly reported gap moves the selection to
 * the tab that holds it.
 */
import { computed, ref, watch } from 'vue'
import { holdsFiles } from '../columns'
import type { AnyForm, Query, Tabs } from '../define'
import type { BillForm } from './useBillForm'

/** The tabs of a form, and what stands on each. */
export function useBillTabs({ bill, columns, dataForm, status, inApproval, missed, at, isVisible }: BillForm) {
  const { tabs: own }: AnyForm = bill.form ?? {}
  const tabs = computed(() => {
    const ready = status.value === 'ready'
    const usual: Tabs<Query> = {
      基本信息: 'fields',
      ...(columns.some((column) => holdsFiles(column) && (!ready || isVisible(column.key))) && { 附件信息: 'files' }),
      ...(inApproval.value && { 审批记录: 'approval' }),
    }
    // Until the record is ready the form's own layout is not asked; a falsy answer from it also
    // falls back to the usual tabs.
    const all = Object.entries((ready && own?.(usual, dataForm.value, at())) || usual)
    // A column that some tab names by its key leaves the general 'fields' or 'files' pane, so it
    // is not drawn twice.
    const named = new Set(all.flatMap(([, panes]) => panes))
    return all.map(([title, given]) => {
      const panes = [given].flat()
      const held = columns.filter((column) =>
        panes.includes(named.has(column.key) ? column.key : holdsFiles(column) ? 'files' : 'fields'),
      )
      return {
        title,
        main: panes.includes('fields'),
        approval: panes.includes('approval'),
        fields: held.filter((column) => !holdsFiles(column)),
        files: held.filter(holdsFiles),
      }
    })
  })

  const currentIndex = ref(0)
  // The first tab that lacks something shows it
  watch(missed, (keys) => {
    // A place such as "details.2.price" counts for its column, "details".
    const lacking = new Set(keys.map((key) => key.split('.')[0]))
    const index = tabs.value.findIndex(({ fields, files }) => [...fields, ...files].some(({ key }) => lacking.has(key)))
    if (index >= 0) currentIndex.value = index
  })
  watch(tabs, ({ length }) => currentIndex.value >= length && (currentIndex.value = 0))

  return { tabs, currentIndex }
}
