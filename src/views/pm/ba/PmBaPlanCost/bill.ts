import { planCost } from '../planCost'

export default planCost('new')
