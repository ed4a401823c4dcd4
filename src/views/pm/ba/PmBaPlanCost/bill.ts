import { planCost } from '../cost/planCost'

export default planCost('new')
