import { PmRewardPunishment } from '@/api/supplier/records'
import { code, relabelled, reworked } from '@/bill/kinds'
import { COMPLETED } from '@/util/states'
import firm from '@/views/pmproject/engineeringrap/bill'
import { lookUp, ourSide, whenCounted, where } from '../portal'

export default lookUp(
  {
    api: firm.api,
    processDefKey: 'PmRewardPunishment',
    objOpt: {
      ...relabelled(firm.objOpt, { supplierManager: ourSide.supplierManager }),
      rewardCategory: reworked(code('奖罚类别', 'reward_category'), { query: { tenantFilter: false } }),
    },
    list: {
      pageSize: 20,
      smartNames: ['projectName', 'target', 'money', 'reason', 'signPerson', 'remark', 'createUser'],
      filterTypes: firm.list?.filterTypes,
      query: whenCounted(where('billStateId', 'is', COMPLETED)),
      fields: { rewardCategory: firm.objOpt.rewardCategory },
      card: ['projectName', ['money', 'supplierManager']],
      tags: ['rewardCategory', 'rewardType'],
    },
    form: { sections: firm.form?.sections },
  },
  PmRewardPunishment,
)
