import { defineBill } from '@/bill/define'
import { relabelled } from '@/bill/kinds'
import {
  appraisal,
  appraisals,
  appraising,
  details,
  everyAppraisalNeeds,
} from '@/views/pmproject/siteRecords/appraisal'

export default defineBill({
  api: '/pmsafe/PmSafeAppraise',
  objOpt: relabelled(appraisal, { billCode: '单据编号' }),
  list: {
    ...appraisals,
    filterTypes: {
      createTime: 20,
      billStateId: 30,
      responsibleType: 30,
      influenceFactor: 30,
      projectInfluence: 30,
      influenceLevel: 30,
      claim: 30,
      claimState: 30,
    },
  },
  form: {
    ...appraising,
    required: [...everyAppraisalNeeds, 'claimFoundation'],
    rules: { ...details, influenceFactor: details.influenceLevel },
  },
})
