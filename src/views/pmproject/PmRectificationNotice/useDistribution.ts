import { entityClient } from '@/api/client'
import { defineBill } from '@/bill/define'
import { hidden } from '@/bill/kinds'
import { useBillForm } from '@/bill/form/useBillForm'
import { today } from '@/util/date'
import { COMPLETED } from '@/util/states'
import { admittedSuppliers } from '../siteRecords/siteEntries'
import notice from './bill'

const { rectificationPerson, distributeDate, supplier } = notice.objOpt

const distribution = defineBill({
  api: notice.api,
  processDefKey: false,
  objOpt: { rectificationPerson, distributeDate, supplier, attachment: hidden },
  form: {
    async getObj(id) {
      const stored = await entityClient<{ distributeDate: string | null }>(notice.api).getObj(id)
      return stored && { ...stored, distributeDate: stored.distributeDate || today() }
    },
    editable: ({ id, billStateId }) => Boolean(id) && billStateId !== COMPLETED,
    dated: false,
    sections: { 整改信息: 'rectificationPerson' },
    required: ['rectificationPerson', 'distributeDate'],
    changes: { supplier: { before: admittedSuppliers } },
    leave: 2,
  },
})

/** Handing a notice to whoever has to put it right. It has no draft: what is changed has to be whole. */
export function useDistribution() {
  const form = useBillForm(distribution)
  async function save(): Promise<void> {
    if (!form.differs() || (await form.dataFormValid())) await form.saveData(true)
  }
  return { form, save }
}
