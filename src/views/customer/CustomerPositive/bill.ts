/*
 * Defines the document that makes a tenant of a pool customer. The customer comes nested as
 * `customerOpenpool`: `withCustomer` supplies the list, the read and the save that deal with it,
 * and `detach` prepares the record for sending. Completing it also needs a licence check and the
 * user's consent.
 */
import dayjs from 'dayjs'
import { validBusiness } from '@/api/customer/CustomerPositive'
import { defineBill } from '@/bill/define'
import { files, hidden } from '@/bill/kinds'
import { withoutRecords } from '@/bill/rules'
import { whileLoading } from '@/platform/dialog'
import { COMPLETED } from '@/util/states'
import { CREDIT_CODE, enquiry, identity, POOL_PROCESS, tenant } from '../customer'
import { detach, ofPool, withCustomer } from '../nested'

const api = '/customer/CustomerPositive'
// A number that was corrected here is the one under which the tenant is created
const { fetchList, getObj, saveOrUpdate } = withCustomer(api, ['businessLicenseNumber', 'createTime'])

export default defineBill({
  api,
  processDefKey: POOL_PROCESS,
  objOpt: {
    ...ofPool({ ...identity, creditCode: CREDIT_CODE, ...enquiry }),
    ...tenant,
    tempProp: hidden,
    attachment: files('附件'),
  },
  list: {
    fetchList,
    pageSize: 20,
    smartNames: ['tenantName', 'tenantShortName', 'businessLicenseNumber', 'createUser'],
    card: ['name', ['startTime', 'createUser']],
    tags: ['tenantType'],
  },
  form: {
    getObj,
    saveOrUpdate,
    // The number in the pool record, beside the document's own: with OLD there and NEW typed here,
    // this stays OLD. Without a pool record it is undefined.
    beside: ({ customerOpenpool }) => ({ creditCode: customerOpenpool?.businessLicenseNumber }),
    tabs: withoutRecords,
    sections: { 客户信息: 'name', 租户信息: 'tenantName' },
    required: [
      'businessLicenseNumber',
      'tenantName',
      'tenantType',
      'tenantShortName',
      'tenantNumber',
      'startTime',
      'endTime',
      'adminNumber',
    ],
    // The check comes before the question: when it rejects, the error leaves from here and the
    // user is not asked about a tenant that cannot be created.
    confirm: async ({ businessLicenseNumber, tenantName }, { ask }) => {
      await whileLoading('正在加载...', validBusiness({ businessLicenseNumber }))
      return ask(`此操作将为${tenantName}，创建正式租户到生产环境, 是否继续?`)
    },
    // Changes the record in place. Only one that goes out as completed gets the local time with
    // its UTC offset; a plain save of a draft leaves `tempProp` alone.
    prepare: (record) => {
      detach(record)
      if (record.billStateId === COMPLETED) record.tempProp = dayjs().format('YYYY-MM-DDTHH:mm:ssZ')
    },
  },
})
