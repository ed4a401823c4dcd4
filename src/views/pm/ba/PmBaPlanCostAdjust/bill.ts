import { planCost } from '../planCost'

export default planCost('adjust')
