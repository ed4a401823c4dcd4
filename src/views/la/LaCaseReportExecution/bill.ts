import { ANY_LEVEL, awarded, report } from '../lawsuit/report'

export default report('executionPage', ANY_LEVEL, { ...awarded, filterTypes: { createTime: 20 } })
