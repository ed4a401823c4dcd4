import { defineBill } from '@/bill/define'
import { amount, anyRate, code, date, lines, price, shown } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { byContract, count, remark, sentOn } from '../common'

export default defineBill({
  api: '/material/PmMiLeInStock',
  objOpt: {
    billDate: date('入库日期'),
    projectName: shown('项目名称'),
    contractName: shown('合同名称'),
    contractCode: shown('合同编号'),
    supplier: shown('租赁站'),
    supplierManager: '租赁站联系人',
    supplierManagerPhone: '租赁站联系电话',
    billTypeId: code('发票类型', 'bill_type'),
    rateTax: anyRate('税率'),
    remark,
    details: lines('设备明细', {
      material: '设备类型',
      spec: '规格型号',
      unit: '计量单位',
      deviceCode: '设备编号',
      aspect: '材料特征',
      rentDate: date('本次入库日期'),
      chargeUnit: code('租赁设备计价单位', 'charge_unit_type'),
      price: price('本次入库租赁单价', '11-4'),
      amount: amount('本次入库进场费用', '11-4'),
      rentNumber: count('本次入库在租数量'),
      remark,
    }),
  },
  list: { ...byContract, filterTypes: filteredBy('billStateId', 'billTypeId') },
  form: {
    ...sentOn,
    required: ['details', 'projectName', 'contractName', 'supplierManager', 'supplierManagerPhone', 'rateTax'],
    lines: { details: { required: ['aspect', 'rentDate', 'chargeUnit', 'price', 'amount'] } },
  },
})
