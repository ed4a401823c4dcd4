/** What the documents about the platform's customers share. */
import type { List, RecordOf } from '@/bill/define'
import { code, date, lines, long, time } from '@/bill/kinds'

export const poolApi = '/customer/CustomerOpenpool'
/** The process of every document that brings a customer into the pool or out of it. */
export const POOL_PROCESS = 'CustomerOpenpool'

/**
 * Leaves out the licence number, because the documents store it under different keys.
 */
export const identity = { name: '客户名称', company: '客户单位', phone: '客户联系方式' }
/**
 * Only the label is shared: it stands under `businessLicenseNumber` in the pool, `creditcode` in a
 * registration and `creditCode` beside a new tenant.
 */
export const CREDIT_CODE = '客户社会信用统一代码'
export const enquiry = {
  companyType: code('客户单位身份', 'tenant_type'),
  nature: code('客户性质', 'owner_kind'),
  area: '客户区域',
  consultBusiness: code('咨询业务', 'consult_business'),
  applyType: code('客户申请类型', 'apply_type'),
  sourceChannels: code('渠道来源', 'source_channels'),
  trackState: code('跟进状态', 'follow_state'),
  message: long('客户留言'),
}
/**
 * The customer as the pool and a release know it. A document with another key for the licence
 * number spreads `identity` and `enquiry` itself.
 */
export const customer = { ...identity, businessLicenseNumber: CREDIT_CODE, ...enquiry }

export const contacts = lines('沟通记录', {
  person: '支持服务人员',
  serviceType: code('服务类型', 'service_type'),
  connectNowTime: time('本次沟通时间'),
  customerName: '客户方人员姓名',
  customerPhone: '联系方式',
  connectKey: code('沟通重点', 'connect_key'),
  connectState: code('沟通状态', 'connect_state'),
  connectNextTime: time('下次跟进时间'),
  plan: long('后续计划'),
  remarks: long('备注'),
})

/**
 * `businessLicenseNumber` is the tenant's number here. CustomerPositive spreads this group next to
 * the customer's fields, whose number it keeps as `creditCode`, so that neither overwrites the
 * other.
 */
export const tenant = {
  tenantName: '租户名称',
  tenantShortName: '租户简称',
  businessLicenseNumber: '统一社会信用代码',
  tenantType: code('租户类型', 'tenant_type'),
  tenantNumber: '租户编码',
  startTime: date('开始时间'),
  endTime: date('结束时间'),
  adminNumber: '管理员账号',
}

/**
 * Only a part of a list: each bill adds its own search names and tags. It is to be spread before
 * them, or its `card` would replace theirs.
 */
export const customerList = {
  pageSize: 20,
  filterTypes: { companyType: 30, consultBusiness: 30, applyType: 30, sourceChannels: 30, nature: 30 },
  card: ['name', ['companyType', 'area']],
} satisfies Partial<List<RecordOf<typeof customer>>>
