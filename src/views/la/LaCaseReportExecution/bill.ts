import { ANY_LEVEL, awarded, report } from '../report'

export default report('executionPage', ANY_LEVEL, { ...awarded, filterTypes: { createTime: 20 } })
