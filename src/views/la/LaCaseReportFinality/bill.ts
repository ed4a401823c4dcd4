import { ANY_LEVEL, awarded, report } from '../report'

export default report('finalityPage', ANY_LEVEL, { ...awarded, filterTypes: {} })
