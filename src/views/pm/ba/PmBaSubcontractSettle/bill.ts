import { subcontractSettlement } from '../subcontractSettlement'

export default subcontractSettlement('firm')
