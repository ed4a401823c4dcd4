import { defineBill } from '@/bill/define'
import { code, date, lines, long, shown } from '@/bill/kinds'
import { legal } from '../lawsuit/case'

export default defineBill({
  ...legal('LaAuthorizeManagement'),
  objOpt: {
    billCode: shown('授权单号'),
    casename: shown('案件名称'),
    casecode: shown('案件编号'),
    casenumber: shown('案件号'),
    billDate: date('申请日期'),
    authorizationmatters: long('授权事项'),
    details: lines('代理人', {
      personname: '代理人姓名',
      authorizetype: code('法务代理授权类型', 'la_sqlx'),
      agenttype: '代理人类型',
      idcard: '身份证号',
      phone: '联系方式',
      posname: '岗位',
      ognname: '所属单位',
    }),
  },
  list: {
    pageSize: 10,
    smartNames: ['billCode', 'casecode', 'casenumber', 'createUser', 'createTime'],
    card: [['casenumber', 'billDate'], 'casename'],
  },
  form: {
    returned: true,
    dated: false,
    required: ['casecode', 'authorizationmatters', 'details'],
    rules: { details: { message: '请至少添加一条代理人信息' } },
    lines: { details: { required: ['personname', 'authorizetype', 'idcard', 'phone', 'ognname'] } },
  },
})
