/** A lead is registered once; the bid's start, result and disclosure repeat what is known of it. */
import type { Amount, Cell } from '@/bill/define'
import { amount, code, composed, date, fixed, hidden, percent, pmcommon, shown, user, whether } from '@/bill/kinds'
import { isPlainNumber, showFigure } from '@/util/money'

export const leadApi = '/market/PmMarketBiddingInfo'

export const qualification = pmcommon(code('资质使用', 'pm_contract_qualification'))
export const namedQualification = pmcommon(code('资质使用', 'pm_contract_qualification', 'qualification'))
export const scaleUnit = code('工程规模单位', 'market_metering_segment')
export const namedScaleUnit = code('工程规模单位', 'market_metering_segment', 'projectScaleUnit')

/** The scale with its unit, taken from the first of these fields that names one. A scale in words has its own. */
export const scaleIn = (...units: string[]) =>
  composed('工程规模', (show) => {
    const scale = show('projectScale')
    return isPlainNumber(scale) ? scale + (units.map(show).find(Boolean) ?? '') : scale
  })

/** A later document comes to the phone already tied to its lead, and stays with it. */
export const lead = {
  projectName: shown('项目名称'),
  billDate: date('单据日期'),
  owner: shown('业主单位名称'),
  unitNature: fixed(code('单位性质', 'owner_kind')),
  insdustry: shown('业主单位所属行业'),
  modelApp: shown('项目模式线'),
  modelLine: shown('产品线'),
  province: shown('项目地点'),
  area: shown('所属地区'),
  address: shown('详细地址'),
  tenderee: fixed(whether('是否联合体招标')),
  tendereeCompany: shown('联合招标单位'),
  tenderer: fixed(whether('是否联合体投标')),
  tendererCompany: shown('联合投标单位'),
  projectScale: hidden,
  projectScaleUnitId: scaleUnit,
  scale: scaleIn('projectScaleUnitId'),
}

/** The rule of a field that only cards and composed texts show. */
export const unseen = { visible: false }

export const tracking = {
  contractAmount: fixed(amount('预计合同总额')),
  ognName: shown('主要跟踪单位'),
  ownerPerson: shown('跟踪责任人'),
  contact: shown('联系电话'),
}

export const staff = {
  managerCertificate: '拟使用项目经理证书',
  projectManager: user('拟派项目经理', { projectManagerId: 'userId' }),
  siteManager: user('拟派现场经理', { siteManagerId: 'userId' }),
  businessManager: user('拟派商务经理', { businessManagerId: 'userId' }),
  technicalDirector: user('拟派技术负责人', { technicalDirectorId: 'userId' }),
}

export const outcome = {
  bidAmount: amount('中标金额'),
  selfAmount: amount('自施金额'),
  bidYield: percent('投标收益率'),
  planSignTime: date('预计签约时间'),
  planEnterDate: date('预计进场时间'),
}

export const scaleTag: Cell<{ projectScale: Amount; projectScaleUnitId: string }> = ({ projectScale }, show) =>
  showFigure(projectScale) + (isPlainNumber(projectScale) ? ` ${show('projectScaleUnitId')}` : '')
