import { OutputValue } from '@/api/supplier/records'
import { code, pmcommon } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { lookUp } from '../portal'

export default lookUp(
  {
    api: '/supplier/OutputValue',
    objOpt: {
      year: '年度',
      month: '月份',
      generalContractUnit: '租户',
      projectName: '项目名称',
      qualificationId: pmcommon(code('发包单位名称', 'pm_contract_qualification')),
      contractName: '合同名称',
      contractCode: '合同编号',
      contractState: '合同状态',
      settleAmount: '对账金额',
    },
    list: {
      pageSize: 10,
      orderBy: [],
      query: () => ({ orderTenantAndProject: true, orderYearAndMonth: true }),
      smartNames: ['projectName', 'qualificationId', 'contractName', 'contractCode', 'settleAmount'],
      filterTypes: filteredBy('qualificationId'),
      card: [
        ['projectName', 'year'],
        ['generalContractUnit', 'contractName'],
      ],
      tags: ['contractCode'],
    },
    form: {
      bare: true,
      getObj: async (id) => (await OutputValue.fetchListOnSupplier({ id })).records?.[0],
      sections: { 产值统计信息: 'year' },
    },
  },
  OutputValue,
)
