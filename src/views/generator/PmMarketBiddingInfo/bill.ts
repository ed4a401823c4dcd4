/*
 * Defines the registration of a market lead, whose choices act on one another. A new area clears
 * the place, and a chosen place writes its area back into the lead. A new owner brings its kind
 * along and clears the industry. The partner companies of a joint tender or bid are required only
 * after a YES. The entries for model and product lines are trees made flat by entriesOf, while
 * areas and places have a source of their own.
 */
import { fetchTree } from '@/api/admin/baseData'
import { matchList } from '@/api/project/PmProjectInfo'
import type { BaseData } from '@/api/types'
import { defineBill, type Entry } from '@/bill/define'
import { amount, code, date, number, options, record, shown, supplier, user, whether, YES } from '@/bill/kinds'
import { emptiedByNo, unlessNo } from '@/bill/rules'
import { leadApi, namedQualification, namedScaleUnit, scaleTag, unseen } from '../lead'
import { areas, places } from './regions'

type Node = Pick<BaseData, 'id' | 'name'> & { children?: Node[] }
/**
 * Walks the tree depth first, each node before its children: 1 with children 2 and 3, followed by
 * 4, gives 1, 2, 3, 4. The level is lost, and a parent can be chosen like any other entry. A null
 * or absent list gives no entries.
 */
const entriesOf = (nodes?: Node[] | null): Entry[] =>
  (nodes ?? []).flatMap(({ id, name, children }) => [{ value: id, label: name }, ...entriesOf(children)])

/**
 * Both sources are functions, so nothing is requested until the entries are asked for.
 */
const modeLines = async () => entriesOf(await matchList({ state: 1 }))
const productLines = async () =>
  entriesOf(await fetchTree({ state: 1, businessType: 'MK_LINE_PRODUCT', name: null, tableType: '产品线字典' }))

/**
 * Serves two fields. Each says which properties of the picked record fill its own keys, so the
 * tendering company stores its id elsewhere and leaves the owner's alone.
 */
const owner = record<{ id: string; name: string; ownerKind: string; provinceName: string }>('name', {
  api: '/market/PmMarketOwnerReg',
  note: { provinceName: '省份' },
})

/**
 * Shared with the ledger of leads. The state is not included, because the ledger fixes it in its
 * query and only the registration offers it as a filter.
 */
export const leadFilters = {
  createTime: 20,
  insdustryType: 30,
  tenderee: 30,
  tenderer: 30,
  qualification: 30,
  projectScale: 30,
}

export default defineBill({
  api: leadApi,
  objOpt: {
    projectName: '项目名称',
    initDate: date('立项日期'),
    owner: owner('业主单位', { ownerId: 'id', ownerKind: 'ownerKind' }),
    ownerKind: code('单位性质', 'owner_kind'),
    insdustryId: code('所属行业', 'market_industry_type', 'insdustryType'),
    modelAppId: options('项目模式线', modeLines, 'modelApp'),
    modelLineId: options('产品线', productLines, 'modelLine'),
    areaId: options('所属地区', areas, 'area'),
    provinceId: options('项目地点', places, 'province'),
    address: '详细地址',
    tenderee: whether('是否联合体招标'),
    tendereeCompany: owner('联合招标单位', { tendereeCompanyId: 'id' }),
    tenderer: whether('是否联合体投标'),
    tendererCompany: supplier('联合投标单位', { tendererCompanyId: 'id' }),
    qualificationId: namedQualification,
    projectScale: number('工程规模', '13-6'),
    projectScaleUnitId: namedScaleUnit,
    contractAmount: amount('预计合同总额'),
    // The ledger finds a lead by the path that the server keeps beside this name
    ognName: shown('主要跟踪单位'),
    ownerPerson: user('跟踪责任人', { ownerPersonId: 'userId' }),
    contact: '联系电话',
    isLaunchStart: code('跟踪状态', 'isLaunchStart'),
  },
  list: {
    pageSize: 10,
    smartNames: ['projectName', 'owner', 'modelApp', 'modelLine', 'contractAmount', 'createUser'],
    filterTypes: { ...leadFilters, billStateId: 30 },
    card: ['projectName', ['owner', 'createUser']],
    tags: ['modelApp', 'modelLine', scaleTag, 'isLaunchStart'],
  },
  form: {
    returned: true,
    // A lead begins with the scale unit '0', which stands until another one is chosen.
    start: (record) => {
      record.projectScaleUnitId = '0'
    },
    sections: { 招投标信息: 'tenderee', 跟踪信息: 'ognName' },
    required: ['projectName', 'initDate', 'owner', 'province', 'qualification', 'tenderer', 'tenderee'],
    rules: {
      tendereeCompany: { ...unlessNo('tenderee'), required: ({ tenderee }) => tenderee === YES },
      tendererCompany: { ...unlessNo('tenderer'), required: ({ tenderer }) => tenderer === YES },
      isLaunchStart: unseen,
    },
    changes: {
      owner: { clears: ['insdustryId'] },
      areaId: { clears: ['provinceId'] },
      provinceId: { after: (lead, _, { within }) => void Object.assign(lead, within) },
    },
    prepare: emptiedByNo({
      tenderee: ['tendereeCompany', 'tendereeCompanyId'],
      tenderer: ['tendererCompany', 'tendererCompanyId'],
    }),
  },
})
