import { defineBill } from '@/bill/define'
import { appraisal, appraisals, appraising, details, everyAppraisalNeeds } from '../siteRecords/appraisal'

export default defineBill({
  api: '/pmproject/PmSpeedAppraise',
  processDefKey: 'pmSpeedAppraise',
  objOpt: appraisal,
  list: { ...appraisals, smartNames: ['projectName', 'responsible', 'lossMoney', 'createUser'] },
  form: {
    ...appraising,
    returned: true,
    required: [...everyAppraisalNeeds, 'billDate', 'influenceFactor', 'claimFoundation'],
    rules: details,
  },
})
