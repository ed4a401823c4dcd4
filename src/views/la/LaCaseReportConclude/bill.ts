import { disputed, FIRST_LEVEL, report } from '../lawsuit/report'

export default report('concludePage', FIRST_LEVEL, disputed)
