/*
 * Defines the ledger of leads, which reads from the same api as their registration but asks only
 * for those in state 4. Owner, lines and region are plain texts here, as nothing is picked. The
 * bare scale is hidden, and the field made by scaleIn shows it with its unit. Tracking, bidding
 * and termination follow in sections of their own.
 */
import { defineBill } from '@/bill/define'
import { amount, code, date, hidden, long, orStored, time, whether } from '@/bill/kinds'
import { leadApi, namedScaleUnit, qualification, scaleIn, scaleTag, tracking, unseen } from '../lead'
import { leadFilters } from '../PmMarketBiddingInfo/bill'

export default defineBill({
  api: leadApi,
  processDefKey: false,
  objOpt: {
    projectName: '项目名称',
    initDate: date('立项日期'),
    owner: '业主单位',
    ownerKind: code('单位性质', 'owner_kind'),
    // Industry and qualification come as codes or as texts
    insdustryType: orStored(code('所属行业', 'market_industry_type')),
    modelApp: '项目模式线',
    modelLine: '产品线',
    area: '所属地区',
    province: '项目地点',
    address: '详细地址',
    tenderee: whether('是否联合体招标'),
    tendereeCompany: '联合招标单位',
    tenderer: whether('是否联合体投标'),
    tendererCompany: '联合投标单位',
    qualification: orStored(qualification),
    projectScale: hidden,
    projectScaleUnitId: namedScaleUnit,
    scale: scaleIn('projectScaleUnitId'),
    ...tracking,
    isLaunchStart: code('跟踪状态', 'isLaunchStart'),
    startDate: date('投标启动时间'),
    bidDate: time('投标时间'),
    openDate: time('开标时间'),
    bidForm: code('招采形式', 'bid_form_type'),
    bidResult: code('投标结果', 'bidding_results'),
    bidMoney: amount('中标金额'),
    selfAmount: amount('自施金额'),
    terminationPeopleName: '终止人名称',
    terminationTraceTime: time('终止跟踪时间'),
    terminationReason: long('终止原因'),
  },
  list: {
    pageSize: 10,
    smartNames: ['projectName', 'contractAmount'],
    filterTypes: { ...leadFilters, fullOgnId: 40 },
    query: { billStateId: 4 },
    card: ['projectName', ['owner', 'qualification']],
    tags: ['modelApp', 'modelLine', scaleTag, 'isLaunchStart'],
    stamp: false,
  },
  form: {
    saveOrUpdate: false,
    sections: {
      招投标信息: 'tenderee',
      跟踪信息: 'ognName',
      投标情况: 'startDate',
      终止跟踪: {
        from: 'terminationPeopleName',
        // One of the three values is enough to show the section, so a lead with nothing but a
        // reason still has it. Boolean is needed because the chain by itself would return the text
        // found.
        visible: (lead) => Boolean(lead.terminationPeopleName || lead.terminationTraceTime || lead.terminationReason),
      },
    },
    rules: { projectScaleUnitId: unseen },
  },
})
