import { defineBill } from '@/bill/define'
import { code, date, long } from '@/bill/kinds'
import { asset, list, required, voucher } from '../asset'

export default defineBill({
  api: '/fi/FiAssetsWriteOff',
  objOpt: {
    ...asset,
    billDate: date('核销日期'),
    writeOffType: code('资产核销原因', 'write_off_type'),
    handlerOrgName: '经手人',
    ...voucher,
    remark: long('核销说明'),
  },
  list: {
    ...list,
    smartNames: ['assetName', 'detailInfo', 'createUser', 'createTime'],
    filterTypes: { ...list.filterTypes, writeOffType: 30 },
    tags: ['assetClass', 'writeOffType'],
  },
  form: { required: [...required, 'writeOffType', 'handlerOrgName'] },
})
