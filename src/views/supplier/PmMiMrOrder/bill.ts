import { code, date, long, number } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { lookUp } from '../portal'

/** The lines of the firm's purchase orders. No call reads one by itself, so its page is handed the row. */
export default lookUp({
  api: '/supplier/PmMiMrOrder',
  objOpt: {
    createEntName: '客户名称',
    projectName: '项目名称',
    contractCode: '合同编号',
    contractTypeId: code('合同类型', 'pm_ba_supplier'),
    contractName: '合同名称',
    orderCode: '订单编号',
    orderDate: date('下单日期'),
    material: '物资名称',
    spec: '规格',
    unit: '计量单位',
    aspect: '材料特征',
    orderNumber: number('采购数量', '14-4'),
    requireInDate: date('要求到货日期'),
    orderState: '订单状态',
    remark: long('备注'),
  },
  list: {
    pageSize: 10,
    orderBy: [],
    smartNames: [
      'createEntName',
      'projectName',
      'contractCode',
      'contractName',
      'orderCode',
      'material',
      'spec',
      'unit',
      'aspect',
      'orderNumber',
      'remark',
    ],
    filterTypes: filteredBy('contractTypeId', 'orderState'),
    tabs: { 生成送货单: { allFlag: false }, 全部: { allFlag: true } },
    card: [
      ['contractName', 'orderCode'],
      ['material', 'aspect'],
    ],
    tags: ['orderDate', 'requireInDate'],
    // What the list was asked with says whether something of the line is still to be delivered
    open: (row, { tab }) => ({ row, allFlag: String(tab === '全部') }),
  },
})
