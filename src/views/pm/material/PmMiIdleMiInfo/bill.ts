import { defineBill, type Query } from '@/bill/define'
import { amount, time } from '@/bill/kinds'
import { currentCompany, scopeOf } from '@/store/company'
import { keysOf } from '@/util/list'
import { article, count } from '../common'

const api = '/material/PmStockAccount'

/** The pool shows what lies idle in the user's company and below it. */
async function ofCompany(): Promise<Query | undefined> {
  const company = await currentCompany()
  return company && { projectDepartmentFullId: scopeOf(company) }
}

const objOpt = {
  projectName: '项目名称',
  ...article,
  number: count('库存数量'),
  adjustNumber: count('可调数量'),
  price: amount('单价', '11-4'),
  createIdeaUser: '闲置创建人',
  createIdeaTime: time('项目闲置物资单据已完成时间'),
  updateIdeaUser: '闲置更新人',
  updateIdeaTime: time('最新的取消闲置操作时间'),
}

export default defineBill({
  api,
  processDefKey: false,
  objOpt,
  list: {
    fetchList: `${api}/getIdlePage`,
    pageSize: 20,
    query: ofCompany,
    smartNames: ['createIdeaUser'],
    filterTypes: { createTime: 20, projectDepartmentFullId: 40 },
    card: ['projectName', ['material', 'price']],
    stamp: false,
  },
  form: {
    saveOrUpdate: false,
    sections: { 详细信息: 'projectName' },
    // No document: it has neither files nor an author
    tabs: () => ({ 详细信息: keysOf(objOpt) }),
  },
})
