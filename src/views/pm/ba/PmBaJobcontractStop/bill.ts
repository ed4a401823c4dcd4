import { defineBill } from '@/bill/define'
import { code, date, fixed, hidden, long, picker, shown } from '@/bill/kinds'
import { filteredBy, withoutApproval } from '@/bill/rules'

interface OwnerContract {
  id: string
  contractName: string
  contractCode: string
  contractTypeId: string
  contractType: string
  jobTypeId: string
  owner: string
  projectId: string
  parentProjectId: string
  projectName: string
}
/** any contract with an owner; it brings its project along */
const ownerContract = picker<OwnerContract>('contract', 'contractName', {
  contractId: 'id',
  contractCode: 'contractCode',
  contractTypeId: 'contractTypeId',
  contractType: 'contractType',
  jobTypeId: 'jobTypeId',
  owner: 'owner',
  projectId: 'projectId',
  parentProjectId: 'parentProjectId',
  projectName: 'projectName',
})

export default defineBill({
  api: '/pmba/PmBaJobcontractStop',
  objOpt: {
    projectName: shown('项目名称'),
    contractName: ownerContract('合同名称', {}, { currentType: 'PmBaJobcontract', projectId: undefined }),
    contractCode: shown('合同编码'),
    contractTypeId: fixed(code('合同类型', 'job_contract_method', 'contractType')),
    jobTypeId: fixed(code('项目承包方式', 'job_contract_type')),
    owner: shown('建设单位'),
    billDate: date('签约日期'),
    stopDate: date('终止日期'),
    stopReason: long('终止原因'),
    remark: long('备注'),
    org: hidden,
  },
  list: {
    pageSize: 20,
    smartNames: ['projectName', 'createUser', 'createTime'],
    filterTypes: filteredBy('billStateId', 'contractTypeId', 'jobTypeId'),
    card: ['projectName', ['createUser', 'createTime']],
    tags: ['org'],
  },
  form: { returned: true, required: ['projectName', 'contractName', 'stopDate'], dated: withoutApproval },
})
