import { defineBill, type Form, type List, type RecordOf } from '@/bill/define'
import { amount, code, date, fixed, lines, shown, yesNo } from '@/bill/kinds'

interface Words {
  /** the day on which the position is taken */
  lockDate: string
  /** the amount at which a contract's cost is taken, what has been incurred of it, and what is still open */
  lock: string
  complete: string
  control: string
}

const fieldsOf = ({ lockDate, lock, complete, control }: Words) => ({
  lockDate: date(lockDate),
  projectName: shown('项目名称'),
  province: shown('项目地点'),
  startDate: fixed(date('实际开工时间')),
  endDate: fixed(date('实际竣工时间')),
  contractAmount: fixed(amount('合同金额')),
  selfAmount: fixed(amount('自施合同额')),
  ownerAmount: fixed(amount('业主指定分包金额')),
  directContractAmount: fixed(amount('直接成本(合同金额)')),
  selfContractAmount: fixed(amount('自施金额(合同金额)')),
  ownerContractAmount: fixed(amount('甲指金额(合同金额)')),
  directCompleteAmount: fixed(amount('直接成本(已发生成本)')),
  selfCompleteAmount: fixed(amount('自施金额(已发生成本)')),
  ownerCompleteAmount: fixed(amount('甲指金额(已发生成本)')),
  directControlAmount: fixed(amount('直接成本(暂估成本)')),
  selfControlAmount: fixed(amount('自施金额(暂估成本)')),
  ownerControlAmount: fixed(amount('甲指金额(暂估成本)')),
  directDetails: lines('直接成本明细', {
    contractName: '合同名称',
    contractCode: '合同编号',
    contractTypeId: code('合同类型', 'pm_ba_supplier'),
    ownerFlag: yesNo('是否甲指'),
    supplier: '供方单位',
    contractAmountNotTax: amount('合同金额不含税金额'),
    contractAmount: amount('合同金额含税金额'),
    lockAmountNotTax: amount(`${lock}不含税金额`),
    lockAmount: amount(`${lock}含税金额`),
    completeAmountNotTax: amount(`${complete}不含税金额`),
    completeAmount: amount(`${complete}含税金额`),
    controlAmountNotTax: amount(`${control}不含税金额`),
    controlAmount: amount(`${control}含税金额`),
    settleFlag: yesNo('是否办理结算'),
  }),
})
type Position = RecordOf<ReturnType<typeof fieldsOf>>

/** The cost position of a project on one day, contract by contract. Everything but the day comes from the server. */
export const costPosition = (
  entity: string,
  words: Words,
  own: { list?: Partial<List<Position>>; form?: Form<Position> } = {},
) =>
  defineBill({
    api: `/pmba/${entity}`,
    objOpt: fieldsOf(words),
    list: {
      pageSize: 20,
      smartNames: ['lockDate', 'projectName', 'createUser'],
      card: ['projectName', ['lockDate', 'createUser']],
      ...own.list,
    },
    form: {
      returned: true,
      sections: { 成本汇总: 'directContractAmount' },
      required: ['lockDate', 'projectName', 'directDetails'],
      lines: { directDetails: { required: ['lockAmountNotTax', 'lockAmount'] } },
      ...own.form,
    },
  })
