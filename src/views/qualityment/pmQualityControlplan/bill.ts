import { defineBill } from '@/bill/define'
import { code, date, long, project, user } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'

export default defineBill({
  api: '/pmquality/PmQualityControlplan',
  objOpt: {
    projectName: project('项目名称'),
    billDate: date('单据日期'),
    potentialAccidentType: code('潜在事故类型', 'potential_accident_type'),
    planName: '预案名称',
    planExplain: long('预案说明'),
    makeUser: user('编制人', { makeUserId: 'userId' }),
    makeTime: date('编制时间'),
    remarks: long('备注'),
  },
  list: {
    pageSize: 10,
    smartNames: ['billCode', 'projectName', 'planName', 'planExplain', 'makeUser', 'remarks', 'createUser'],
    filterTypes: filteredBy('billStateId', 'potentialAccidentType'),
    card: ['projectName', ['createTime', 'createUser']],
    tags: ['potentialAccidentType'],
  },
  form: { required: ['projectName', 'potentialAccidentType', 'planName', 'planExplain', 'makeUser', 'makeTime'] },
})
