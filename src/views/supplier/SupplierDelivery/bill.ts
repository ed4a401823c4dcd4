import { amount, code, date, lines, long, number, price, rate, yesNo } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { lookUp } from '../portal'

const delivered = (label: string) => number(label, '14-4')

export default lookUp({
  api: '/supplier/SupplierDelivery',
  objOpt: {
    projectName: '项目名称',
    deliveryDate: date('送货日期'),
    contractCode: '合同编号',
    contractName: '合同名称',
    contractTypeId: code('合同类型', 'pm_ba_supplier'),
    supplierManagerPhone: '联系电话',
    amount: amount('送货金额'),
    amountTax: amount('税额'),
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
})
