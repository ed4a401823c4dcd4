import { subcontractSettlement } from '@/views/pm/ba/settlement/subcontract'

export default subcontractSettlement('supplier')
