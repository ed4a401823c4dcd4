import { defineBill } from '@/bill/define'
import { subcontractSettlement } from '@/views/pm/ba/settlement/subcontract'
import { hisWord, onHisSide } from '../reconciliation'

const bill = subcontractSettlement('supplier')

export default defineBill({
  ...bill,
  title: '分包结算',
  objOpt: { ...bill.objOpt, ...hisWord },
  form: { ...bill.form, ...onHisSide, sections: { ...bill.form?.sections, 供方说明: 'remark' } },
})
