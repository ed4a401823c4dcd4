import { defineBill } from '@/bill/define'
import { subcontractSettlement } from '@/views/pm/ba/settlement/subcontract'
import { onHisSide } from '../reconciliation'

const bill = subcontractSettlement('supplier')

export default defineBill({ ...bill, title: '分包结算', form: { ...bill.form, ...onHisSide } })
