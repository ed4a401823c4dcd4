import { defineBill } from '@/bill/define'
import { amount, code, date, long, projectOnly, shown, whether, YES } from '@/bill/kinds'
import { emptiedByNo, filteredBy, unlessNo } from '@/bill/rules'
import { legal } from '../lawsuit/case'

export default defineBill({
  ...legal('LaLawyerLetter'),
  objOpt: {
    billCode: shown('来函/发函编号'),
    billDate: date('来函/发函日期'),
    ogntype: code('租户类型', 'tenant_type'),
    letterogn: '律所委托方单位',
    lawfirm: '律所',
    ognbranchname: shown('涉及公司'),
    involvedprojects: whether('是否涉及项目'),
    projectname: projectOnly('涉及项目', { project: 'id' }),
    lettertype: code('函件类型', 'la_hjlx'),
    lettertypeother: '其他函件类型',
    letterfrequency: shown('累计来函/发函次数'),
    money: amount('涉及金额'),
    lettercontent: long('函件内容摘要'),
    contactperson: '对方联系人',
    identity: '身份',
    contactpersonphone: '联系方式',
  },
  list: {
    pageSize: 10,
    smartNames: [
      'billCode',
      'billDate',
      'letterogn',
      'lawfirm',
      'ognbranchname',
      'projectname',
      'createUser',
      'createTime',
    ],
    filterTypes: filteredBy('ogntype', 'involvedprojects', 'lettertype', 'billStateId'),
    card: [['letterogn', 'billDate']],
    tags: ['lettertype'],
  },
  form: {
    returned: true,
    datedLate: true,
    sections: { 对方信息: 'contactperson' },
    required: [
      'billDate',
      'ogntype',
      'letterogn',
      'involvedprojects',
      'lettertype',
      'contactperson',
      'contactpersonphone',
      'lettercontent',
    ],
    rules: {
      projectname: { ...unlessNo('involvedprojects'), required: ({ involvedprojects }) => involvedprojects === YES },
    },
    prepare: emptiedByNo({ involvedprojects: ['projectname', 'project'] }),
  },
})
