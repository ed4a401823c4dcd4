import type { Query } from '@/util/query'
import { get } from '../client'

/** A number, or a numeric text; a rate carries its percent sign. */
export type Figure = number | string
export interface NameValue {
  name: string
  value: Figure
}
/** Three series of twelve months, January first. */
export type MonthlyLists = Partial<Record<'list1' | 'list2' | 'list3', Figure[]>>
/** Names, and one or two figures for each. */
export interface NamedLists {
  list1?: string[]
  list2?: Figure[]
  list3?: Figure[]
}
export type MonthEntry = Record<'barValue' | 'lineValue', Figure>
type Figures<K extends string> = Partial<Record<K, Figure>>
type Lists<K extends string> = Partial<Record<K, NameValue[]>>

export type Rectification = Figures<'totalNum' | 'majorNum' | 'rate'>
export type BaseInfo = Figures<
  | 'inProjectNum'
  | 'inProjectAmount'
  | 'carryForwardProjectNum'
  | 'carryForwardProjectAmount'
  | 'completedProjectNum'
  | 'completedProjectAmount'
  | 'currYearCompletedAmount'
  | 'shutdownProjectNum'
>
type Market = Figures<'bidProjectNum' | 'submitBidProjectNum' | 'winBidProjectNum' | 'currentYearWinBidContractMoney'> &
  Lists<'bidProjectMap' | 'winBidProjectMap' | 'modelLine' | 'modelApp' | 'qualification' | 'customerType'>
type ProjectImage = Figures<
  | 'actualDate'
  | 'amountAccount'
  | 'amountReceivable'
  | 'amountReceived'
  | 'amountPayable'
  | 'amountPaid'
  | 'projectSettlementAmount'
  | 'actualCost'
  | 'internalLendingAmount'
  | 'incomeAmount'
>
export interface QualityOrSafe extends Lists<
  'atRiskStatistics' | 'problemRank' | 'projectRank' | 'projectMap' | 'atBigProject'
> {
  rectificationStatistics?: Rectification
  projectNum?: Figures<'inProjectNum' | 'shutdownProjectNum' | 'acceptedProjectNum' | 'completedProjectNum'>
  projectApplicationStatistics?: Figures<'useNum' | 'notUseNum' | 'rate'>
}

const call =
  <T>(url: string) =>
  (query?: Query): Promise<T> =>
    get<T>(url, query)

const firmWide = {
  getBaseInfo: call<BaseInfo>('/mdb/KanbanCompany/getBaseInfo'),
  getOutputCashflowAnalysisList: call<MonthlyLists>('/mdb/KanbanCompany/getOutputCashflowAnalysisList'),
  getAccountsReceivableAnalysisList: call<MonthlyLists>('/mdb/KanbanCompany/getAccountsReceivableAnalysisList'),
  getCompletedAmount: call<NamedLists>('/mdb/KanbanCompany2/getCompletedAmount'),
}

export const kanbanCompanyApi = {
  ...firmWide,
  getProjectNumRanking: call<NameValue[]>('/mdb/KanbanCompany/getProjectNumRanking'),
  getProjectAmountRanking: call<NameValue[]>('/mdb/KanbanCompany/getProjectAmountRanking'),
  getOutputValue: call<NamedLists>('/mdb/KanbanCompany2/getOutputValue'),
  getInProject: call<NamedLists>('/mdb/KanbanCompany2/getInProject'),
  getCompletedProject: call<NamedLists>('/mdb/KanbanCompany2/getCompletedProject'),
  getTop15Customer: call<NamedLists>('/mdb/KanbanCompany2/getTop15Customer'),
  getOverdueCustomer: call<NamedLists>('/mdb/KanbanCompany2/getOverdueCustomer'),
  getUndertakeProject: call<NameValue[]>('/mdb/KanbanCompany2/getUndertakeProject'),
}

export const kanbanBusinessApi = {
  ...firmWide,
  getProjectOutputValue: call<NameValue[]>('/mdb/KanbanBusiness/getProjectOutputValue'),
  getProjectReceivable: call<NameValue[]>('/mdb/KanbanBusiness/getProjectReceivable'),
}

export const kanbanMarketApi = {
  getKanbanMarket: call<Market>('/mdb/KanbanMarket/getKanbanMarket'),
  getBidProjectAnalyze: call<MonthEntry[]>('/mdb/KanbanMarket/getBidProjectAnalyze'),
  getBidAmount: call<NameValue[]>('/mdb/KanbanMarket/getBidAmount'),
}

export const kanbanProjectApi = {
  getProjectImage: call<ProjectImage>('/mdb/KanbanProject/getProjectImage'),
  getCostAnalysis: call<NameValue[]>('/mdb/KanbanProject/getCostAnalysis'),
  getRiskAnalysis: call<{ list?: Figure[] }>('/mdb/KanbanProject/getRiskAnalysis'),
  getProjectBaseInfo: call<unknown>('/mdb/KanbanProject/getProjectBaseInfo'),
  getProjectSubcontractList: call<unknown>('/mdb/KanbanProject/getProjectSubcontractList'),
  getKanbanRectificationStatistics: call<{ quality?: Rectification; safe?: Rectification }>(
    '/mdb/KanbanQualityAndSafe/getKanbanRectificationStatistics',
  ),
}

export const kanbanProjectQualitySafeApi = {
  getSupplierNum: call<Figures<'intoNum' | 'exitNum' | 'atNum'>>('/mdb/KanbanProjectQualitySafe/getSupplierNum'),
  getEquipmentNum: call<Figure>('/mdb/KanbanProjectQualitySafe/getEquipmentNum'),
  getAtBigProject: call<NameValue[]>('/mdb/KanbanProjectQualitySafe/getAtBigProject'),
  getAtRiskStatistics: call<NameValue[]>('/mdb/KanbanProjectQualitySafe/getAtRiskStatistics'),
  getRectificationStatistics: call<Rectification>('/mdb/KanbanProjectQualitySafe/getRectificationStatistics'),
  getAtEquipment: call<NameValue[]>('/mdb/KanbanProjectQualitySafe/getAtEquipment'),
  getHiddenNumChart: call<MonthEntry[]>('/mdb/KanbanProjectQualitySafe/getHiddenNumChart'),
  getProblemRank: call<Lists<'problemRank' | 'unitRank'>>('/mdb/KanbanProjectQualitySafe/getProblemRank'),
}

export const kanbanQualityAndSafeApi = {
  fetchList: call<QualityOrSafe>('/mdb/KanbanQualityAndSafe/getKanbanQualityOrSafe'),
}
