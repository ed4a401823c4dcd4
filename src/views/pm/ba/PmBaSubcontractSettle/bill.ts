import { subcontractSettlement } from '../settlement/subcontract'

export default subcontractSettlement('firm')
