import { getOgn } from '@/api/admin/enterprise'
import { entityClient } from '@/api/client'
import { defineBill } from '@/bill/define'
import { code, files, fixed, hidden, shown } from '@/bill/kinds'
import { getUserInfo } from '@/store/who'
import { today } from '@/util/date'
import { COMPLETED, EDITING } from '@/util/states'
import firm, { takeCreditCode } from '@/views/pm/ba/PmBaSubcontractorAuth/bill'
import { ownProject, sentBack } from '../portal'

const api = '/supplier/PmBaSubcontractorAuth'
const refusals: Record<string, string | undefined> = { [EDITING]: '该项目授权中.', [COMPLETED]: '该项目已授权.' }

/** Only the first of the project's other authorisations decides. */
async function alreadyAuthorised({ id, projectId }: { id: string; projectId?: string }) {
  const { records } = await entityClient(api).fetchList({
    projectId,
    id: id || undefined,
    filterTypes: JSON.stringify({ id: 11 }),
  })
  return refusals[records?.[0]?.billStateId ?? '']
}

const { projectName: _name, projectType: _type, province, manage, ...authorisation } = firm.objOpt

export default defineBill({
  api,
  title: '授权委托',
  objOpt: {
    sentBack: sentBack.field,
    projectName: ownProject('项目名称', {
      projectCode: 'projectCode',
      province: 'province',
      manage: 'manage',
      projectTypeId: 'projectTypeId',
    }),
    projectCode: shown('项目编码'),
    province,
    manage,
    projectTypeId: fixed(code('工程类型', 'programme_type')),
    ...authorisation,
    attachment: files('附件'),
    inspUser: hidden,
    projectDepartmentId: hidden,
  },
  list: {
    pageSize: 20,
    smartNames: [
      'projectName',
      'projectCode',
      'province',
      'manage',
      'projectTypeId',
      'signOgn',
      'signManager',
      'signManagerPost',
      'signManagerPhone',
      'authOgn',
      'authOgnCreditCode',
      'authManager',
      'authManagerIdCard',
      'authManagerPhone',
      'authMatter',
      'createUser',
    ],
    fields: { authOgn: '被授权单位' },
    card: ['projectName', ['authOgn', 'authManager']],
    tags: ['authDate'],
    add: true,
  },
  form: {
    returned: true,
    findsTask: true,
    async start(record) {
      record.authDate = today()
      // It has no date but this one
      Object.assign(record, { billDate: undefined })
      record.createUser = record.inspUser = getUserInfo().username
      record.signOgn = (await getOgn())?.name ?? ''
    },
    sections: { 授权方: 'signOgn', 被授权方: 'authOgn' },
    required: [
      'projectName',
      'authDate',
      'signManager',
      'authOgn',
      'authManager',
      'authManagerIdCard',
      'authManagerPhone',
      'authMatter',
    ],
    beside: sentBack.beside,
    rules: { sentBack: sentBack.rule },
    changes: { projectName: { refuses: alreadyAuthorised }, authOgn: { after: takeCreditCode } },
    dated: false,
  },
})
