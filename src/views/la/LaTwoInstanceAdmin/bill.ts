import { SECOND_LEVEL, underAppeal, report } from '../report'

export default report('twoInstancePage', SECOND_LEVEL, underAppeal)
