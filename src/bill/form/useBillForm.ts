/**
 * One document on its form: loaded, filled in, checked, saved, completed, handed to approval.
 * The server's record is kept whole; what the page works out for itself lies beside it.
 */
import { computed, ref, shallowRef } from 'vue'
import { columnsOf, common, holdsFiles } from '../columns'
import { applies, type AnyBill, type AnyForm } from '../define'
import { linesIn, lineSettings, type Draft, type Rec } from './draft'
import { useBillChanges } from './useBillChanges'
import { useBillChecks } from './useBillChecks'
import { useBillLoading } from './useBillLoading'
import { useBillRights } from './useBillRights'
import { useBillSaving } from './useBillSaving'

export type BillForm = ReturnType<typeof useBillForm>

export function useBillForm(bill: AnyBill) {
  const named = columnsOf(bill.objOpt)
  const draft: Draft = {
    bill,
    // Every document has attachments; one that uploads them names them itself
    columns:
      named.some(holdsFiles) || 'attachment' in bill.objOpt
        ? named
        : [...named, ...columnsOf({ attachment: common.attachment! })],
    dataForm: ref({} as Rec),
    status: ref('loading'),
    approvalSwitch: ref(),
    beside: shallowRef({}),
    taken: ref(''),
    uploading: ref(0),
  }
  const { columns, dataForm, status, beside } = draft
  const rights = useBillRights(draft)
  const changes = useBillChanges(draft, rights)
  const checks = useBillChecks(draft, rights)
  const loading = useBillLoading(draft, rights)
  const { backToLists, ...saving } = useBillSaving(draft, { ...rights, ...changes, ...checks, ...loading })

  const { actions: own = {} }: AnyForm = bill.form ?? {}
  const all: typeof own = { ...own }
  all['删除'] ??= { icon: 'trash', visible: () => rights.deletes.value, run: saving.deleteHandle }
  let acting = false

  /** One action at a time. */
  async function act(text: string): Promise<void> {
    if (acting) return
    acting = true
    try {
      await all[text]?.run(dataForm.value, {
        ...rights.at(),
        leave: backToLists,
        reload: loading.loadData,
        valid: checks.dataFormValid,
      })
    } finally {
      acting = false
    }
  }

  return {
    ...rights,
    ...changes,
    ...saving,
    bill,
    columns,
    dataForm,
    beside,
    status,
    failure: loading.failure,
    loadData: loading.loadData,
    complete: loading.complete,
    differs: loading.differs,
    outgoing: loading.outgoing,
    unsaved: loading.unsaved,
    errors: checks.errors,
    missed: checks.missed,
    dataFormValid: checks.dataFormValid,
    settingsOf: (key: string) => lineSettings(bill, key),
    linesOf: (key: string) => linesIn(dataForm.value, key),
    /** what the form offers besides saving and approval */
    actions: computed(() =>
      Object.entries(all).flatMap(([text, { visible, icon }]) =>
        status.value === 'ready' && applies(visible, true, dataForm.value, rights.at()) ? { text, icon } : [],
      ),
    ),
    act,
  }
}
