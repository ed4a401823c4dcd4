import { costPosition } from '../cost/costPosition'

export default costPosition(
  'PmBaCostLock',
  { lockDate: '锁定日期', lock: '成本锁定金额', complete: '已发生成本', control: '暂估成本' },
  { form: { project: { projectId: 'sealed' } } },
)
