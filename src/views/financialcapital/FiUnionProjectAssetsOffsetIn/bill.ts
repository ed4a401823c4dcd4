import { takenIn } from '../offset/assetLines'
import { debtOffset, fromOwner } from '../offset/debtOffset'

export default debtOffset('FiUnionProjectAssetsOffsetIn', {
  head: fromOwner,
  assets: takenIn,
  title: 'ownerName',
  smartNames: ['ownerName', 'debtAmount', 'createUser', 'createTime'],
})
