import { staffingPlan } from '../staffingPlan'

export default staffingPlan({
  funFlag: 'new',
  tableType: '项目全周期人员计划',
  project: '项目名称',
  card: [
    ['project', 'createTime'],
    ['company', 'createUser'],
  ],
})
