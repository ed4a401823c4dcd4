/*
 * Defines the document by which a new customer is registered. Its customer fields are its own,
 * with no nested pool record, so it needs neither `withCustomer` nor `detach`.
 */
import { defineBill } from '@/bill/define'
import { files } from '@/bill/kinds'
import { withoutRecords } from '@/bill/rules'
import { CREDIT_CODE, customerList, enquiry, identity, POOL_PROCESS } from '../customer'

/**
 * The licence number is called `creditcode` here, in small letters, so the ready-made `customer`
 * does not fit and its parts are spread instead. The search and the required fields have to use
 * the same spelling.
 */
export default defineBill({
  api: '/customer/CustomerRegister',
  processDefKey: POOL_PROCESS,
  objOpt: { ...identity, person: '联系人', creditcode: CREDIT_CODE, ...enquiry, attachment: files('附件') },
  list: {
    ...customerList,
    smartNames: ['name', 'company', 'phone', 'creditcode', 'area', 'message', 'createUser'],
    tags: ['nature', 'sourceChannels'],
  },
  form: {
    tabs: withoutRecords,
    required: [
      'name',
      'company',
      'creditcode',
      'phone',
      'companyType',
      'consultBusiness',
      'applyType',
      'sourceChannels',
      'area',
      'nature',
      'person',
      'message',
    ],
  },
})
