import { withGaps } from '@/views/contracts/gaps'
import { subcontractSettlement } from '@/views/pm/ba/settlement/subcontract'
import { onHisSide } from '../reconciliation'

const bill = subcontractSettlement('supplier')

export default withGaps({ ...bill, title: '分包结算', form: { ...bill.form, ...onHisSide } })
