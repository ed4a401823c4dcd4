/** A customer whom somebody holds: listed from the pool, read and stored as a whole by the follow-up service. */
import { addObj, getObjSeas, putObj } from '@/api/customer/CustomerOpenpoolConnectDetail'
import { defineBill, type List, type RecordOf } from '@/bill/define'
import { date, files, hidden, long, shown, within } from '@/bill/kinds'
import { withoutRecords } from '@/bill/rules'
import { contacts, customer, customerList, poolApi, tenant } from './customer'

const testAccount = {
  num: '账号数量',
  allotTime: date('分配时间'),
  endTime: date('到期时间'),
  information: long('账号信息'),
  id: hidden,
}

const objOpt = {
  ...customer,
  belongerName: shown('归属人'),
  details: contacts,
  customerPositive: within(tenant, '转正信息'),
  customerTestAccount: within(testAccount, '测试账号'),
  attachment: files('附件'),
}

const blank = (fields: object) => Object.fromEntries(Object.keys(fields).map((key) => [key, '']))

async function getObj(id: string) {
  const record = await getObjSeas(id)
  return (
    record && {
      ...record,
      customerPositive: record.customerPositive ?? blank(tenant),
      customerTestAccount: record.customerTestAccount ?? blank(testAccount),
    }
  )
}

export const held = { entityExt: { isIn: [1] } }

export const followed = (list: Pick<List<RecordOf<typeof objOpt>>, 'query' | 'tags'>) =>
  defineBill({
    api: poolApi,
    processDefKey: 'CustomerBook',
    objOpt,
    list: {
      ...customerList,
      smartNames: ['name', 'company', 'belongerName', 'area', 'phone', 'businessLicenseNumber', 'message'],
      filterTypes: { isIn: 30, ...customerList.filterTypes },
      ...list,
    },
    form: {
      getObj,
      saveOrUpdate: (record) => (record.id ? putObj(record) : addObj(record)),
      tabs: withoutRecords,
      required: ['details'],
    },
  })
