import { defineBill } from '@/bill/define'
import { appraisal, appraisals, appraising, everyAppraisalNeeds } from '@/views/pmproject/siteRecords/appraisal'

const { claimFoundation: _, ...objOpt } = appraisal

export default defineBill({
  api: '/pmquality/PmQualityAppraise',
  objOpt,
  list: {
    ...appraisals,
    pageSize: 10,
    card: [
      ['projectName', 'createTime'],
      ['takeSteps', 'createUser'],
    ],
    tags: ['responsibleType', 'influenceLevel', 'influenceFactor'],
  },
  form: {
    ...appraising,
    required: [
      ...everyAppraisalNeeds,
      'influenceLevel',
      'influenceTime',
      'influenceFactor',
      'noclaimReason',
      'claimDate',
      'claimMoney',
      'claimState',
    ],
  },
})
