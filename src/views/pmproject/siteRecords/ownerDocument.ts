import { defineBill } from '@/bill/define'
import { code, date, fixed, long, shown } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'

interface Words {
  billCode: string
  billDate: string
  reason: string
  content: string
}

/** What a project and its owner hand each other under their contract; each kind has its own words for it. */
export const ownerDocument = (api: string, words: Words, processDefKey?: string) =>
  defineBill({
    api,
    processDefKey,
    objOpt: {
      billCode: shown(words.billCode),
      projectName: shown('项目名称'),
      contractName: shown('承包合同'),
      contractType: fixed(code('合同类型', 'job_contract_method')),
      manage: shown('我方签约主体'),
      owner: shown('业主单位'),
      billDate: date(words.billDate),
      theme: '主题',
      reason: long(words.reason),
      content: long(words.content),
      remark: long('备注'),
    },
    list: {
      pageSize: 20,
      smartNames: ['projectName', 'theme', 'createUser'],
      filterTypes: filteredBy('billStateId', 'contractType'),
      card: ['projectName', ['theme', 'createUser']],
    },
    form: { returned: true, required: ['projectName', 'billDate', 'contractName', 'theme', 'reason', 'content'] },
  })
