/*
 * Defines the document that releases a customer with a reason. The customer's fields are read from
 * the nested pool record, which `detach` takes off before the document is sent.
 */
import { defineBill } from '@/bill/define'
import { files, long, time } from '@/bill/kinds'
import { withoutRecords } from '@/bill/rules'
import { customer, customerList, POOL_PROCESS } from '../customer'
import { detach, ofPool, withCustomer } from '../nested'

const api = '/customer/CustomerRelease'
/**
 * What comes from the customer wins over a stored name, while id, version, state, creation time
 * and attachment remain the document's.
 */
const { fetchList, getObj, saveOrUpdate } = withCustomer(api)

/**
 * `customerList` is spread first, so that the `card` below replaces the shared one while its
 * filters and page size stay.
 */
export default defineBill({
  api,
  processDefKey: POOL_PROCESS,
  objOpt: { ...ofPool(customer), intoWhy: long('释放原因'), attachment: files('附件') },
  list: {
    ...customerList,
    fetchList,
    smartNames: ['name', 'company', 'phone', 'businessLicenseNumber', 'area', 'message', 'createUser'],
    fields: { createTime: time('填报时间') },
    card: ['name', ['createTime', 'createUser']],
    tags: ['companyType'],
  },
  form: {
    getObj,
    saveOrUpdate,
    tabs: withoutRecords,
    sections: { 释放信息: 'intoWhy' },
    required: ['name', 'intoWhy'],
    prepare: detach,
  },
})
