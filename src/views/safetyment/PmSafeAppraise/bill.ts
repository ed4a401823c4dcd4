import { defineBill } from '@/bill/define'
import { relabelled } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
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
    filterTypes: filteredBy(
      'billStateId',
      'responsibleType',
      'influenceFactor',
      'projectInfluence',
      'influenceLevel',
      'claim',
      'claimState',
    ),
  },
  form: {
    datedLate: true,
    ...appraising,
    required: [...everyAppraisalNeeds, 'claimFoundation'],
    rules: { ...details, influenceFactor: details.influenceLevel },
  },
})
