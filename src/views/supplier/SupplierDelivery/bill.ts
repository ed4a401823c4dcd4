import { defineBill } from '@/bill/define'
import { amount, code, date, fixed, lines, long, number, price, rate, shown, yesNo } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { today } from '@/util/date'
import { validatenull } from '@/util/validate'

const delivered = (label: string) => number(label, '14-4')

/** What the supplier sends to a project. It is made from a line of an order (`PmMiMrOrder`), which fixes its goods. */
export default defineBill({
  api: '/supplier/SupplierDelivery',
  title: '送货单',
  processDefKey: false,
  objOpt: {
    projectName: shown('项目名称'),
    deliveryDate: date('送货日期'),
    contractCode: shown('合同编号'),
    contractName: shown('合同名称'),
    contractTypeId: fixed(code('合同类型', 'pm_ba_supplier')),
    supplierManagerPhone: '联系电话',
    amount: fixed(amount('送货金额')),
    amountTax: fixed(amount('税额')),
    batchFlag: yesNo('是否分批'),
    carCard: '车牌号码',
    remark: long('备注'),
    details: lines('送货明细', {
      material: '物资名称',
      orderCode: '订单编号',
      spec: '规格',
      unit: '单位',
      aspect: '材料特征',
      addDeliveryNumber: delivered('累计送货数量'),
      orderNumber: delivered('采购数量'),
      deliveryNumber: delivered('本次送货数量'),
      rateTax: rate('税率'),
      priceNotTax: price('不含税单价'),
      amountNotTax: amount('不含税金额'),
      price: price('含税单价'),
      amount: amount('含税金额'),
      remark: '备注',
    }),
  },
  list: {
    pageSize: 10,
    smartNames: [
      'projectName',
      'contractCode',
      'contractName',
      'supplierManagerPhone',
      'amount',
      'amountTax',
      'carCard',
      'remark',
      'createUser',
    ],
    filterTypes: filteredBy('contractTypeId', 'batchFlag'),
    card: [
      ['projectName', 'billDate'],
      ['contractName', 'createUser'],
    ],
    tags: ['carCard'],
  },
  form: {
    remove: 'delObjs',
    start(note, { row }) {
      const begun = Object.entries(note).filter(([, value]) => !validatenull(value))
      Object.assign(note, row, Object.fromEntries(begun), { id: '', billDate: '' })
    },
    required: ['deliveryDate'],
    dated: ['deliveryDate'],
    // Its other date is reason enough to store a note as the server has prepared it
    prepare: (note) => void (note.billDate ||= today()),
    // Past the line that it was made from
    leave: ({ row }) => (row ? 2 : 1),
  },
})
