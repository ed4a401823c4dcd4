import { takenIn } from '../offset/assetLines'
import { debtOffset, fromOwner, ofProject } from '../offset/debtOffset'

export default debtOffset('FiProjectAssetsOffsetIn', {
  head: { ...ofProject, ...fromOwner },
  assets: takenIn,
  title: 'projectName',
  smartNames: ['projectName', 'debtAmount', 'createUser', 'createTime'],
})
