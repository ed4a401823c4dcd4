import { ownerDocument } from '../siteRecords/ownerDocument'

export default ownerDocument(
  '/pmproject/PmOwnerOrder',
  { billCode: '指令单号', billDate: '单据日期', reason: '原因', content: '指令单内容' },
  'pmOwnerOrder',
)
