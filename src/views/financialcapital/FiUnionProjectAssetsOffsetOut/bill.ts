import { givenOut, unionPayable } from '../offset/assetLines'
import { debtOffset } from '../offset/debtOffset'

export default debtOffset('FiUnionProjectAssetsOffsetOut', {
  head: {},
  assets: givenOut(unionPayable),
  smartNames: ['debtAmount', 'createUser', 'createTime'],
})
