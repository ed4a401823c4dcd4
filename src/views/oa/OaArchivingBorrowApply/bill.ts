import { defineBill, type RecordOf } from '@/bill/define'
import { code, date, files, hidden, long, org, person, record, shown } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import type archives from '../OaDataArchivingParam/bill'

const archive = record<RecordOf<typeof archives.objOpt>>('archiveName', {
  api: '/oa/OaDataArchiving/queryList',
  note: { no: '档号' },
})

export default defineBill({
  api: '/oa/OaArchivingBorrowApply',
  objOpt: {
    billDate: date('申请日期'),
    way: code('方式', 'archives_apply_way'),
    applyPerson: person('申请人', { applyPersonId: 'id' }),
    applyOrg: org('申请单位', { applyOrgId: 'orgId' }),
    archiving: archive('档案', {
      archivingId: 'id',
      archiveType: 'archiveType',
      no: 'no',
      title: 'title',
      projectName: 'project',
    }),
    no: shown('档号'),
    projectName: shown('项目名称'),
    title: '题名',
    archiveType: code('档案类别', 'archives_type'),
    returnDate: date('拟归还时间'),
    usePurpose: long('利用目的'),
    attachment: files('附件'),
    applyDate: hidden,
    currMenuId: hidden,
  },
  list: {
    pageSize: 10,
    smartNames: ['title', 'createUser', 'createTime'],
    filterTypes: filteredBy('way', 'archiveType'),
    card: [
      ['title', 'createTime'],
      ['archiveType', 'createUser'],
    ],
    tags: ['way'],
  },
  form: {
    returned: true,
    required: ['billDate', 'applyPerson', 'way', 'archiveType', 'archivingId', 'title', 'returnDate', 'usePurpose'],
  },
})
