import { defineBill } from '@/bill/define'
import { date, long } from '@/bill/kinds'
import { asset, list, required, voucher } from '../asset'

export default defineBill({
  api: '/fi/FiAssetsToFixed',
  objOpt: {
    ...asset,
    dptFullName: '资产管理部门',
    billDate: date('转固日期'),
    assetsCode: '资产编号',
    ...voucher,
    remark: long('转固说明'),
  },
  list: {
    ...list,
    smartNames: ['billDate', 'detailInfo', 'dptFullName', 'createUser'],
    card: ['detailInfo', ['dptFullName', 'createUser']],
    tags: ['assetClass', 'billDate'],
  },
  form: { required: [...required, 'assetsCode', 'dptFullName'] },
})
