import { SECOND_LEVEL, underAppeal, report } from '../lawsuit/report'

export default report('twoInstancePage', SECOND_LEVEL, underAppeal)
