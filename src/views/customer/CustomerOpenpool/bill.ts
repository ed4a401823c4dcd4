/*
 * Defines the bill of the customers in the pool, from the shared customer fields, the reason for
 * being there and the contact lines.
 */
import { defineBill } from '@/bill/define'
import { files, long } from '@/bill/kinds'
import { withoutRecords } from '@/bill/rules'
import { contacts, customer, poolApi } from '../customer'

/**
 * The list asks for `isIn` 0 and so leaves out the customers of the ledger, whose rows have 1.
 * `details` is the one required field: a record without a contact line is not valid.
 */
export default defineBill({
  api: poolApi,
  objOpt: { ...customer, inWhy: long('在公海池原因'), details: contacts, attachment: files('附件') },
  list: {
    pageSize: 20,
    smartNames: ['name', 'company', 'phone', 'businessLicenseNumber', 'message', 'inWhy'],
    filterTypes: {
      isIn: 30,
      companyType: 30,
      consultBusiness: 30,
      applyType: 30,
      sourceChannels: 30,
      trackState: 30,
      nature: 30,
    },
    query: { entityExt: { isIn: [0] } },
    card: ['name', ['companyType', 'consultBusiness']],
    tags: ['applyType', 'sourceChannels'],
  },
  form: { tabs: withoutRecords, required: ['details'] },
})
