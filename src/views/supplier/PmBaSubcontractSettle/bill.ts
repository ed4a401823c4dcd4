import { subcontractSettlement } from '@/views/pm/ba/subcontractSettlement'

export default subcontractSettlement('supplier')
