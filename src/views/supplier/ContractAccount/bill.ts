import { defineBill } from '@/bill/define'
import { hidden, time } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { adjustable, payment } from '@/views/pm/ba/payContract/family'
import { lease, other, purchase } from './forms'

/** By the type of the contract. */
const forms: Record<string, string | undefined> = {
  0: 'form',
  1: 'form',
  2: 'form1',
  3: 'form1',
  4: 'form2',
  5: 'form2',
  6: 'form3',
}

/** The supplier's contracts of all kinds in one list. */
export default defineBill({
  api: '/supplier/ContractAccount',
  processDefKey: false,
  objOpt: {
    projectName: '项目名称',
    contractName: '合同名称',
    supplier: '供方单位',
    createTime: time('填报时间'),
    contractTypeId: hidden,
  },
  list: {
    fetchList: '/supplier/ContractAccount/allContractPage',
    pageSize: 10,
    smartNames: ['projectName', 'contractName'],
    filterTypes: filteredBy(
      'signTypeId',
      'contractNatureId',
      'valuationTypeId',
      'taxTypeId',
      'billTypeId',
      'currencyId',
      ...adjustable,
      ...payment,
      'depositTypeId',
    ),
    card: [
      ['projectName', 'contractName'],
      ['supplier', 'createUser'],
    ],
    tags: ['createTime'],
    open({ id, contractTypeId }) {
      const page = forms[contractTypeId]
      return page ? { page, id: undefined, mainId: id } : undefined
    },
  },
  form: { saveOrUpdate: false },
  pages: { form: () => import('./AccountForm.vue'), form1: purchase, form2: lease, form3: other },
})
