import { defineBill } from '@/bill/define'
import { code, fixed, time } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { keysOf } from '@/util/list'
import { lead, outcome, qualification, staff, tracking, unseen } from '../lead'

const bid = {
  bidFormType: code('竞标形式', 'bid_form_type'),
  results: code('投标结果', 'bidding_results'),
  biddingTime: time('投标时间'),
  bidOpeningTime: time('开标时间'),
  ...outcome,
}

export default defineBill({
  api: '/market/PmMarketBiddingResult',
  processDefKey: 'pmMarketBiddingResult',
  objOpt: {
    ...lead,
    qualification: fixed(qualification),
    ...tracking,
    ...staff,
    ...bid,
  },
  list: {
    pageSize: 10,
    smartNames: ['projectName', 'owner', 'modelApp', 'modelLine', 'bidAmount'],
    filterTypes: filteredBy('bidFormType', 'results', 'billStateId'),
    card: ['projectName', ['owner', 'results']],
    tags: ['modelApp', 'modelLine', 'bidOpeningTime', 'bidAmount'],
    zeroTags: true,
  },
  form: {
    returned: true,
    sections: { 项目信息: 'owner', 拟派人员: 'managerCertificate', 投标情况: 'bidFormType' },
    required: ['projectName', ...keysOf(staff), ...keysOf(bid)],
    rules: { projectScaleUnitId: unseen },
  },
})
