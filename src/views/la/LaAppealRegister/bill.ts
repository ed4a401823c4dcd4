import { secondInstance } from '../lawsuit/trial'

export default secondInstance('LaAppealRegister', {
  tableType: 'appeal',
  called: '上诉',
  applicants: 'la_yssssqf',
  roles: 'la_sssfyyszssfsf',
  sides: ['上诉人', '被上诉人'],
  sum: 0,
})
