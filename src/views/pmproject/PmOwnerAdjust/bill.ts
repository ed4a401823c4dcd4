import { ownerDocument } from '../siteRecords/ownerDocument'

export default ownerDocument('/pmproject/PmOwnerAdjust', {
  billCode: '变更单号',
  billDate: '提报日期',
  reason: '变更原因',
  content: '变更内容',
})
