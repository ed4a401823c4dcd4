import { defineBill } from '@/bill/define'
import {
  appraisal,
  appraisals,
  appraising,
  detailsBy,
  everyAppraisalNeeds,
  type Answers,
} from '../siteRecords/appraisal'

export default defineBill<typeof appraisal, { stored?: Answers }>({
  api: '/pmproject/PmSpeedAppraise',
  processDefKey: 'pmSpeedAppraise',
  objOpt: appraisal,
  list: { ...appraisals, smartNames: ['projectName', 'responsible', 'lossMoney', 'createUser'] },
  form: {
    ...appraising,
    beside: ({ id, projectInfluence, claim }) => (id ? { stored: { projectInfluence, claim } } : {}),
    required: [...everyAppraisalNeeds, 'billDate', 'influenceFactor', 'claimFoundation'],
    rules: detailsBy<{ stored?: Answers }>((_, { page }) => page.stored),
  },
})
