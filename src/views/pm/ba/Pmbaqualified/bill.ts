import { defineBill } from '@/bill/define'
import { filteredBy } from '@/bill/rules'

export default defineBill({
  api: '/pmba/pmbasupplierreg',
  processDefKey: false,
  objOpt: {
    name: '供方名称',
    shortName: '供方简称',
    creditCode: '统一社会信用代码/身份证号',
    operName: '法人名',
    provinceName: '省份',
    insdustryType: '所属行业',
  },
  list: {
    fetchList: '/pmba/pmbasupplierreg/pageListData',
    pageSize: 20,
    smartNames: ['name', 'shortName', 'operName', 'insdustryType'],
    filterTypes: filteredBy('grade'),
    card: ['name', ['provinceName', 'insdustryType']],
    tags: ['creditCode'],
    stamp: false,
    open: ({ creditCode, name }) => ({ creditCode, row: { name } }),
  },
  // Every entry of the register has one: the file is gathered by it
  form: { saveOrUpdate: false, required: ['creditCode'] },
})
