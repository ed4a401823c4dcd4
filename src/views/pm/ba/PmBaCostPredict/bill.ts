import { costPosition } from '../cost/costPosition'

export default costPosition('PmBaCostPredict', {
  lockDate: '预估日期',
  lock: '预估金额',
  complete: '已发生成本',
  control: '暂估成本',
})
