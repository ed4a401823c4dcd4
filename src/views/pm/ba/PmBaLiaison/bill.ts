import { getObj, IN_WORK, onlyProject } from '@/api/project/PmProjectInfo'
import { defineBill } from '@/bill/define'
import { code, date, files, long, projectOnly, supplier } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { admittedSuppliers } from '@/views/pmproject/siteRecords/siteEntries'

/** The receiving units that the project itself names, by their type. */
const unitKeys: Record<string, 'owner' | 'supervise' | 'design' | undefined> = {
  0: 'owner',
  2: 'supervise',
  3: 'design',
}

type Letter = Record<'projectId' | 'acceptOgnType' | 'acceptOgn' | 'acceptOgnCreditCode', string>

async function takeUnit(letter: Letter): Promise<void> {
  const key = unitKeys[letter.acceptOgnType]
  if (!key || !letter.projectId) return
  const project = await getObj(letter.projectId)
  letter.acceptOgn = project[key] ?? ''
  letter.acceptOgnCreditCode = project[`${key}Id`] ?? ''
}

export default defineBill({
  api: '/pmba/PmBaLiaison',
  objOpt: {
    projectName: projectOnly('项目名称', { projectId: 'id' }),
    billDate: date('授权日期'),
    acceptOgnType: code('接收单位类型', 'ogn_type'),
    acceptOgn: supplier('接收单位', { acceptOgnCreditCode: 'creditCode' }),
    sendOgn: '发出单位',
    matter: '联络事项',
    overview: long('情况说明'),
    remark: long('备注'),
    attachment: files('附件'),
  },
  list: {
    pageSize: 10,
    smartNames: ['billCode', 'projectName', 'sendOgn', 'acceptOgn', 'matter', 'overview', 'remark', 'createUser'],
    filterTypes: filteredBy('acceptOgnType', 'billStateId'),
    query: { fullDeptId: '' },
    card: [
      ['projectName', 'billDate'],
      ['acceptOgn', 'createUser'],
    ],
    tags: ['acceptOgnType'],
    add: true,
  },
  form: {
    returned: true,
    remove: 'delObjs',
    async start(record) {
      // Without an answer the project is chosen by hand
      const only = await onlyProject({ state: IN_WORK }).catch(() => undefined)
      if (!only) return
      record.projectId = only.id
      record.projectName = only.projectAbbreviation
    },
    required: ['billDate', 'projectName', 'acceptOgnType', 'acceptOgn', 'matter', 'overview'],
    changes: {
      projectName: {
        clears: ['acceptOgnType', 'acceptOgn'],
        after: (letter) => (letter.acceptOgn ? undefined : takeUnit(letter)),
      },
      acceptOgnType: { clears: ['acceptOgn'], after: takeUnit },
      acceptOgn: { before: admittedSuppliers },
    },
  },
})
