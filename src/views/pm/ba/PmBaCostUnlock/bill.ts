import { costPosition } from '../cost/costPosition'

export default costPosition(
  'PmBaCostUnlock',
  { lockDate: '解锁日期', lock: '锁定金额', complete: '已确定金额', control: '争议控制额' },
  {
    list: {
      pageSize: 10,
      tags: ['billDate'],
    },
    // An empty document date stays empty
    form: { project: { projectId: 'sealed' }, dated: false },
  },
)
