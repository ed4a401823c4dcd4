import { getOrgList } from '@/api/admin/org'
import { defineBill, type At, type Query } from '@/bill/define'
import { code } from '@/bill/kinds'
import { brief, listedScale, project, rules, sections } from '../project'

/** The ledger shows the projects of the company in which the user works. */
async function ofCompany({ post }: At): Promise<Query | undefined> {
  const [company] = await getOrgList({ parentId: post.ognId, orgTypes: '1', containParentFlag: true, states: '1' })
  if (!company) return undefined
  const { orgLevel, orgId, fullParentId } = company
  return { orgLevel, orgId, fullParentId, billStateId: '4' }
}

export default defineBill({
  api: '/pmproject/PmProjectInfo',
  processDefKey: false,
  objOpt: {
    ...project,
    state: code('项目状态', 'pm_project_state'),
    financeState: code('封账状态', 'project_finance_state'),
    businessState: code('成本锁定状态', 'project_business_state'),
    settleState: code('结算状态', 'project_settle_state'),
  },
  list: {
    pageSize: 20,
    query: ofCompany,
    smartNames: ['projectCode', 'projectAbbreviation', 'projectName', 'manage', 'owner', 'modelLine', 'qualification'],
    card: ['projectName', ['owner', 'contractAmount']],
    tags: ['modelApp', 'floorage', 'state'],
    fields: listedScale,
    stamp: false,
    open: () => ({ operateType: 'view' }),
  },
  form: {
    saveOrUpdate: false,
    sections: { ...sections, 项目管控: 'state' },
    rules: { ...rules, floorage: { visible: false }, floorageUnit: { visible: false } },
    lines: { details: { brief } },
  },
})
