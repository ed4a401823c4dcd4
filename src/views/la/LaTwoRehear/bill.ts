import { secondInstance } from '../lawsuit/trial'

export default secondInstance('LaTwoRehear', {
  tableType: 'two_rehear',
  called: '再审',
  applicants: 'la_eszssqf',
  roles: 'la_eszssfsf',
  sides: ['再审申请人', '再审被申请人'],
  sum: '',
})
