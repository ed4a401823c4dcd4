import { planCost } from '../planCost'

export default planCost('final')
