import { FIRST_LEVEL, underTrial, report } from '../lawsuit/report'

export default report('managementTrialPage', FIRST_LEVEL, underTrial)
