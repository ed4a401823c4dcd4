/*
 * Describes a standard the firm took part in writing, as an entry for `register`, which supplies
 * the form and the list's defaults.
 */
import { code, date, long, projectOnly, whether } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { register, unit } from '../register'

/**
 * The card is headed by `writeOgn`, not by the project as in the other registers here. That field
 * is only shown, never typed.
 */
export default register({
  api: '/pmtechnology/TechnologyIndustryStandard',
  objOpt: {
    billDate: date('登记日期'),
    projectName: projectOnly('项目名称'),
    standardName: '标准名称',
    standardType: code('标准类型', 'standard_type'),
    participationForm: code('参编形式', 'participation_form'),
    standardNum: '标准编号',
    intStandard: whether('是否国际标准'),
    currentState: '当前状态',
    releaseDate: date('发布日期'),
    writeOgn: unit('编写单位'),
    writeUser: '编写人员',
    approvalOgn: '批准单位',
    remarks: long('备注'),
  },
  list: {
    smartNames: ['standardName', 'releaseDate', 'writeOgn', 'createUser'],
    filterTypes: filteredBy('billStateId', 'standardType', 'participationForm', 'intStandard'),
    card: ['writeOgn', ['standardName', 'createUser']],
    tags: ['standardType', 'releaseDate'],
  },
})
