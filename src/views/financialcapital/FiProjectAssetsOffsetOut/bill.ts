import { givenOut, payable } from '../offset/assetLines'
import { debtOffset, ofProject } from '../offset/debtOffset'

export default debtOffset('FiProjectAssetsOffsetOut', {
  head: ofProject,
  assets: givenOut(payable),
  title: 'projectName',
  smartNames: ['projectName', 'debtAmount', 'createUser', 'createTime'],
})
