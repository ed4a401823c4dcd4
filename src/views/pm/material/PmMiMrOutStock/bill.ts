import { defineBill } from '@/bill/define'
import { amount, date, fixed, lines, options, price, shown, yesNo } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { capped, taking, withCaps } from '../caps'
import { article, count, remark, sentOn } from '../common'
import { askStock } from '../stock'

const api = '/material/PmMiMrOutStock'
/** The other way round than in every other yes or no. */
const NOT_ENABLED = '0'

export default defineBill({
  api,
  objOpt: {
    outStockCode: shown('出库单号'),
    outStockDate: date('出库日期'),
    projectName: shown('项目名称'),
    costAccount: shown('成本科目'),
    materialCategory: shown('物资分类'),
    deliveryAmount: fixed(amount('出库金额')),
    amortize: yesNo('是否摊销'),
    usePart: '使用部位',
    // Another answer could demand a unit that cannot be chosen here
    enableProject: fixed(
      options('是否项目启用', async () => [
        { value: '1', label: '是' },
        { value: NOT_ENABLED, label: '否' },
      ]),
    ),
    ognName: shown('收货单位'),
    reaper: '收货人',
    remark,
    details: lines('出库明细', {
      ...article,
      stockNumber: count('库存数量'),
      outStockNumber: count('本次出库数量'),
      price: price('库存单价', '11-4'),
      outStockMoney: amount('金额', '11-4'),
      remark,
    }),
  },
  list: {
    pageSize: 20,
    smartNames: ['outStockDate', 'projectName', 'materialCategory', 'deliveryAmount', 'createUser'],
    filterTypes: filteredBy('billStateId', 'amortize'),
    card: ['projectName', ['materialCategory', 'createUser']],
    tags: ['outStockDate', 'deliveryAmount'],
  },
  form: {
    ...sentOn,
    adds: withCaps(askStock(api, 'projectId'), taking('allowOutStockNum')),
    required: ['details', 'projectName', 'costAccount', 'enableProject', 'materialCategory', 'usePart'],
    rules: { ognName: { required: ({ enableProject }) => enableProject !== NOT_ENABLED } },
    lines: { details: capped('outStockNumber', { allowOutStockNum: '请注意存在物资出库数量大于库存数量,请修改' }) },
  },
})
