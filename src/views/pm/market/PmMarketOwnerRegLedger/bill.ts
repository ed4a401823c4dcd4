/*
 * Declares the ledger of registered owners, with fields, list and form in one object for
 * `defineBill`. A record nests its registry data under `pmbaQichacha`, whereas list rows are flat,
 * so some fields are declared on both levels. Nothing can be typed in the form; it serves for
 * reading and confirming a record.
 */
import { defineBill } from '@/bill/define'
import { code, date, hidden, long, within } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { COMPLETED } from '@/util/states'

/**
 * Used in the nested group and again for the flat rows. The form hides the flat one through
 * `rules`, as the kind would otherwise appear twice.
 */
const ownerKind = code('业主类型', 'owner_kind')

export default defineBill({
  api: '/market/PmMarketOwnerReg',
  processDefKey: false,
  objOpt: {
    creditCode: '社会统一信用代码',
    provinceName: '省份',
    pmbaQichacha: within(
      {
        name: '业主名称',
        shortName: '业主简称',
        originalName: '曾用名',
        ownerKind,
        insdustryType: code('所属行业', 'market_industry_type'),
        status: '业主状态',
        operName: '法人名',
        registCapi: '注册资本',
        belongOrg: '登记机关',
        orgNo: '组织机构代码',
        startDate: date('成立日期'),
        checkDate: date('发照日期'),
        termstart: date('营业开始日期'),
        teamEnd: date('营业结束日期'),
        endDate: date('吊销日期'),
        address: '地址',
        scope: long('经营范围'),
        isOnStock: code('是否上市', 'pm_ba_isonstock'),
        stockNumber: '上市公司代码',
        stockType: '上市类型',
        updateDate: date('更新日期'),
      },
      '工商信息',
    ),
    // Rows of the list are flat
    name: hidden,
    status: hidden,
    insdustryType: hidden,
    ownerKind,
  },
  list: {
    pageSize: 10,
    smartNames: ['name', 'status', 'provinceName', 'insdustryType'],
    filterTypes: filteredBy('ownerKind', 'isOnStock'),
    card: ['name', ['ownerKind', 'insdustryType']],
    tags: ['status', 'provinceName'],
    stamp: false,
  },
  form: {
    // The data are the registry's: anybody may confirm them, nobody types them
    editable: false,
    // Depends on the state alone, not on the user. A record without a state can be confirmed too,
    // a completed one not again.
    submit: ({ billStateId }) => billStateId !== COMPLETED,
    rules: { ownerKind: { visible: false } },
    dated: false,
  },
})
