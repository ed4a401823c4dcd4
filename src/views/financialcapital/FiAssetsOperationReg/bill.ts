import { defineBill } from '@/bill/define'
import { date, long } from '@/bill/kinds'
import { asset, earnings, list, required, voucher } from '../asset'

export default defineBill({
  api: '/fi/FiAssetsOperationReg',
  objOpt: { ...asset, billDate: date('评估日期'), ...earnings, ...voucher, remark: long('收入说明') },
  list: {
    ...list,
    smartNames: ['detailInfo', 'assetsOperatingIncome', 'createUser', 'createTime'],
    tags: ['assetClass', 'assetsOperatingIncome'],
    zeroTags: true,
  },
  form: { required: [...required, 'assetsOperatingIncome', 'assetsOperatingProfit'] },
})
