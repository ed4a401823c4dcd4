import { disputed, FIRST_LEVEL, report } from '../report'

export default report('concludePage', FIRST_LEVEL, disputed)
