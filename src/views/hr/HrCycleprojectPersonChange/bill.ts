import { staffingPlan } from '../staffingPlan'

export default staffingPlan({
  funFlag: 'adjust',
  tableType: '项目全周期人员计划变更',
  project: '项目',
  card: ['project', ['createUser', 'createTime']],
})
