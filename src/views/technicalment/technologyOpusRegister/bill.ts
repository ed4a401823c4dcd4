/*
 * Describes a published work for `register`, which supplies the page size, the opening query and
 * the tabs.
 */
import { code, date, long, projectOnly } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { professionalType, register, researchActivity, unit } from '../register'

/**
 * Takes `researchActivity` alone, without the name that `research` would bring along. `datedLate`
 * stands beside the list, but `register` moves it into the form.
 */
export default register({
  api: '/pmtechnology/TechnologyOpusRegister',
  objOpt: {
    billDate: date('单据日期'),
    projectName: projectOnly('项目名称'),
    opusName: '作品名称',
    opusType: code('作品类别', 'opus_type'),
    professionalType,
    copyrightOwner: '著作权人',
    researchActivity,
    serialNumber: '刊号',
    publishDate: date('出版日期'),
    publishOgn: unit('发表单位'),
    press: '出版社',
    level: '级别',
    publicationName: '刊物名称',
    remarks: long('备注'),
  },
  datedLate: true,
  list: {
    smartNames: ['projectName', 'opusName', 'publishDate', 'createUser'],
    filterTypes: filteredBy('billStateId', 'opusType', 'professionalType', 'researchActivity'),
    card: ['projectName', ['opusName', 'createUser']],
    tags: ['opusType', 'professionalType', 'publishDate'],
  },
})
