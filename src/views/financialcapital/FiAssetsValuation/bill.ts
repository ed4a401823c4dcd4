import { defineBill } from '@/bill/define'
import { amount, date, long } from '@/bill/kinds'
import { asset, list, required, voucher } from '../asset'

export default defineBill({
  api: '/fi/FiAssetsValuation',
  objOpt: {
    ...asset,
    billDate: date('评估日期'),
    assetsEvaluateOriginalValue: amount('资产评估原值'),
    postAppraisalValue: amount('评估后价值'),
    ...voucher,
    assetsAppraisalBasis: long('资产评估依据'),
    remark: long('评估说明'),
  },
  list: {
    ...list,
    smartNames: ['detailInfo', 'postAppraisalValue', 'remark', 'createUser', 'createTime'],
    tags: ['assetClass', 'postAppraisalValue'],
    zeroTags: true,
  },
  form: { required: [...required, 'assetsEvaluateOriginalValue', 'postAppraisalValue', 'assetsAppraisalBasis'] },
})
