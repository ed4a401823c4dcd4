import { defineBill } from '@/bill/define'
import { date, long, org, project } from '@/bill/kinds'

const parties = ['transferOgn', 'transferUser', 'acceptOgn', 'acceptUser', 'witnessOgn', 'witnessUser'] as const

export default defineBill({
  api: '/pmquality/PmQualityProcessesTransfer',
  objOpt: {
    projectName: project('项目名称'),
    billDate: date('单据日期'),
    transferDate: date('交接日期'),
    transferPosition: '交接部位',
    transferOgn: org('移交单位', { transferOgnId: 'orgId' }),
    transferUser: '移交人',
    acceptOgn: org('接收单位', { acceptOgnId: 'orgId' }),
    acceptUser: '接收人',
    witnessOgn: '见证单位',
    witnessUser: '见证人',
    transferContent: long('交接内容'),
    remarks: long('备注'),
  },
  list: {
    pageSize: 10,
    smartNames: ['projectName', 'billCode', 'transferPosition', ...parties, 'transferContent', 'remarks'],
    card: ['projectName', ['acceptOgn', 'createUser']],
    tags: ['transferDate', 'acceptUser'],
  },
  form: {
    sections: { 交接信息: 'transferOgn' },
    required: ['projectName', 'transferPosition', 'transferDate', ...parties, 'transferContent'],
  },
})
