/*
 * Describes a patent for `register`, which turns these fields and list settings into a full bill.
 */
import { code, date, long, project, whether } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { register, research, unit } from '../register'

/**
 * The project comes from `project`, not the `projectOnly` of the other registers here. Both
 * yes-or-no fields, `pctpatent` and `valid`, also serve as filters.
 */
export default register({
  api: '/pmtechnology/TechnologyPatentRegister',
  objOpt: {
    billDate: date('单据日期'),
    projectName: project('项目名称'),
    ...research,
    patentType: code('专利类别', 'patent_type'),
    patentName: '专利名称',
    declareDate: date('申报日期'),
    declareOgn: unit('申报单位'),
    inventor: '发明人',
    patentee: '申请人/专利权人',
    patentNum: '专利号',
    grantDate: date('授予日期'),
    pctpatent: whether('是否PCT专利'),
    valid: whether('是否有效'),
    remarks: long('备注'),
  },
  list: {
    smartNames: ['projectName', 'patentName', 'declareDate', 'createUser'],
    filterTypes: filteredBy('billStateId', 'patentType', 'researchActivity', 'pctpatent', 'valid'),
    card: ['projectName', ['patentName', 'createUser']],
    tags: ['patentType', 'declareDate'],
  },
})
