import { shown } from '@/bill/kinds'
import { passedOn } from '../offset/assetLines'
import { debtOffset } from '../offset/debtOffset'

export default debtOffset('FiAssetsDirectOffset', {
  head: { ownerName: shown('业主名称') },
  assets: passedOn,
  title: 'ownerName',
  smartNames: [
    'billCode',
    'ownerName',
    'debtAmount',
    'contractDebtContent',
    'debtBusinessReason',
    'createUser',
    'createTime',
  ],
})
