import { FIRST_LEVEL, underTrial, report } from '../report'

export default report('managementTrialPage', FIRST_LEVEL, underTrial)
