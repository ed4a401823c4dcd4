import { defineBill } from '@/bill/define'
import { amount, code, fixed, hidden, long, shown } from '@/bill/kinds'
import { withoutApproval } from '@/bill/rules'
import { isMore } from '@/util/money'
import { filtersOf, prepare, required, rules, sections, terms, totalSettleAmount } from '../ownerContract/terms'

const changed = {
  projectName: terms.projectName,
  changeTypeId: code('变更类型', 'change_type', 'changeType'),
  changeNumber: shown('变更次数'),
  versionNumber: shown('版本号'),
  moneyBefore: fixed(amount('变更前合同总金额')),
  money: amount('变更后合同总金额'),
  moneyAdjust: amount('本次变更总金额'),
  changeResaon: long('变更原因'),
}
/** The changed contract with all its terms. */
const objOpt = { ...changed, ...terms, money: changed.money, mainContractId: hidden }

export default defineBill({
  api: '/pmba/PmBaJobcontractAdjust',
  objOpt,
  list: {
    pageSize: 10,
    smartNames: ['projectName', 'owner', 'money'],
    filterTypes: filtersOf(objOpt),
    card: ['projectName', ['owner', 'money']],
    tags: ['contractTypeId', 'jobTypeId', 'changeTypeId'],
  },
  form: {
    returned: true,
    ids: ['id', 'dataId', 'mainId'],
    sections: { 变更后的合同: 'contractName', ...sections },
    required: [...required, 'changeTypeId'],
    rules,
    prepare,
    start: (record) => {
      record.moneyAdjust = 0
    },
    project: { projectId: 'sealed' },
    everySave: [
      async ({ mainContractId, money }, { changed }) => {
        const settled = changed ? await totalSettleAmount(mainContractId) : 0
        return isMore(settled, money) ? `变更后合同总金额${money}小于合同预结金额${settled}，请重新录入.` : undefined
      },
    ],
    dated: withoutApproval,
  },
})
