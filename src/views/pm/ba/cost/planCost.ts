import { get, post } from '@/api/client'
import { defineBill, type Amount } from '@/bill/define'
import { amount, code, hidden, lines, orStored, percent, shown, within } from '@/bill/kinds'
import { numMinus } from '@/util/money'
import { address } from '@/util/query'

const api = '/pmba/PmBaPlanCost'

interface Account {
  children?: Account[] | null
  level?: number
}

/** The accounts without sub-accounts, in the order of the tree; a list of such accounts stays as it is. */
export const accountsOf = <A extends Account>(tree: A[], level = 1): A[] =>
  tree.flatMap((account) =>
    account.children?.length
      ? accountsOf(account.children as A[], level + 1)
      : [{ ...account, level: account.level ?? level }],
  )

interface PlanCost {
  planCostAccountTreeList?: Account[] | null
}
/** A tree of accounts comes from the server; its lowest accounts take its place, and go back under both names. */
const withAccounts = (planCost: PlanCost | null): object | null => {
  const tree = planCost?.planCostAccountTreeList
  if (!tree) return planCost
  const accountList = accountsOf(tree)
  return { ...planCost, planCostAccountTreeList: accountList, accountList }
}

interface Project {
  ownerId: string
  owner: string
  modelAppId: string
  modelApp: string
  modelLineId: string
  modelLine: string
  qualificationId: string
  qualification: string
  areaId: string
  area: string
  address: string
  manage: string
  itemDate: string
  contractAmount: Amount | null
  selfContractAmount: Amount
}
interface Owner {
  pmbaQichacha?: { name: string; insdustryType: string } | null
}

/** The project as it stands today; its figures go into the plan cost with the next save. */
async function projectOf(projectId: string) {
  const project = await get<Project>(address`/pmproject/PmProjectInfo/${projectId}`)
  const owner = project.ownerId
    ? await get<Owner>(address`/market/PmMarketOwnerReg/${project.ownerId}`).catch(() => undefined)
    : undefined
  const registered = owner?.pmbaQichacha
  const { modelAppId, modelLineId, qualificationId, areaId, contractAmount, selfContractAmount } = project
  return {
    projectForm: { ...project, ...(registered && { owner: registered.name, insdustryType: registered.insdustryType }) },
    modelAppId,
    modelLineId,
    qualificationId,
    areaId,
    selfContractAmount,
    money: contractAmount ?? '',
    moneyOwnerSub: numMinus(contractAmount, selfContractAmount),
  }
}

const searchable = [
  'billCode',
  'projectName',
  'amount',
  'amountDirectCost',
  'amountIndirectCost',
  'ratioLabourCosts',
  'ratioSubCosts',
  'ratioMaterialCosts',
  'ratioMachineryCosts',
  'ratioManagementCosts',
  'ratioOtherCots',
  'createUser',
  'createTime',
] as const

/** Plan costs, their changes and their ledger are three views of one entity. */
export function planCost(funFlag: 'new' | 'adjust' | 'final') {
  const isLedger = funFlag === 'final'
  const share = (label: string) => (funFlag === 'adjust' ? percent(label) : shown(`${label}(%)`))
  return defineBill({
    api,
    processDefKey: !isLedger && 'PmBaPlanCost',
    objOpt: {
      projectName: shown('项目名称'),
      money: amount('合同总金额'),
      amount: amount('计划成本合计'),
      amountDirectCost: amount('其中直接成本'),
      amountIndirectCost: amount('其中间接成本'),
      ratioLabourCosts: share('人工费占比'),
      ratioSubCosts: share('分包费占比'),
      ratioMaterialCosts: share('材料费占比'),
      ratioMachineryCosts: share('机械费占比'),
      ratioManagementCosts: share('管理费占比'),
      projectForm: within({
        itemDate: '立项日期',
        owner: '业主单位',
        insdustryType: orStored(code('所属行业', 'market_industry_type')),
        modelApp: '模式线',
        modelLine: '产品线',
        qualification: '资质使用',
        area: '所属地区',
        address: '详细地址',
        manage: '管理公司',
      }),
      accountList: lines('成本科目', {
        cost: '成本科目',
        rateTax: percent('税率'),
        amountNotTax: amount('不含税金额'),
        amountTax: amount('税额'),
        amount: amount('含税金额'),
        remark: '备注',
        planCostAccountId: hidden,
      }),
      ratioOtherCots: hidden,
    },
    list: {
      fetchList: `${api}/getPageList`,
      query: { funFlag },
      pageSize: isLedger ? 10 : 20,
      smartNames: funFlag === 'new' ? ['projectName', 'amount', 'createUser'] : [...searchable],
      card: isLedger ? ['projectName', 'amount'] : ['projectName', ['amount', 'createUser']],
      stamp: isLedger ? false : undefined,
    },
    form: {
      datedLate: true,
      getObj: async (id) => withAccounts(await get(api + address`/${id}`, { funFlag })),
      saveOrUpdate: isLedger
        ? false
        : async (record) => {
            return withAccounts(await post(`${api}/save`, { ...record, planCostId: record.id, funFlag }))
          },
      // Without the project's answer the plan cost still shows what it holds itself
      beside: ({ projectId }): Promise<Partial<Awaited<ReturnType<typeof projectOf>>>> =>
        projectId ? projectOf(projectId) : Promise.resolve({}),
      editable: false,
      sections: { 项目信息: 'projectForm' },
      required: isLedger ? [] : ['projectName', 'accountList'],
      lines: {
        accountList: {
          required: isLedger ? [] : ['rateTax', 'amountNotTax'],
          open: ({ planCostAccountId, cost }) => ({
            page: '/views/pm/ba/PmBaPlanCost/materialOperation',
            planCostAccountId,
            funFlag,
            cost,
          }),
        },
      },
      prepare: (record, { page }) => {
        // Its facts are looked at, its figures go along
        Object.assign(record, page, { projectForm: undefined })
      },
    },
  })
}
