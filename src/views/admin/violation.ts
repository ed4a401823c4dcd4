/** What the platform's administration keeps of a tenant's breach of its rules, and of the application that follows it. */
import type { Form, List, RecordOf } from '@/bill/define'
import { allFixed, code, date, fixed, long, several, shown, time } from '@/bill/kinds'

/**
 * The tenant's own data, which a breach only refers to. `allFixed` wraps the whole group, so a
 * field added here is covered without a mark of its own.
 */
export const tenant = allFixed({
  tenantName: '租户名称',
  tenantShortName: '租户简称',
  creditCode: '统一社会信用代码',
  tenantType: several(code('租户类型', 'tenant_type')),
  tenantStartTime: date('租户正式入驻时间'),
  tenantCode: '租户编码',
  adminAccount: '管理员账号',
  serviceAdministratorUserName: '服务专员',
})
export const violation = { violationTime: date('违规日期'), violations: long('违规事项') }
export const authorship = { createUser: shown('创建人'), createTime: fixed(time('创建时间')) }
/**
 * Joined from the three field groups, so that `list` and `form` are checked against them;
 * `satisfies` still leaves both their literal types for whoever spreads them.
 */
type Violation = RecordOf<typeof tenant & typeof violation & typeof authorship>

export const list = {
  pageSize: 20,
  smartNames: [
    'billCode',
    'tenantName',
    'tenantShortName',
    'creditCode',
    'tenantStartTime',
    'tenantCode',
    'adminAccount',
    'serviceAdministratorUserName',
    'violationTime',
    'createUser',
  ],
  card: ['tenantName', ['violationTime', 'createUser']],
  tags: ['tenantType'],
} satisfies List<Violation>

/**
 * The section 填报信息 is tied to `createUser`, the first field of `authorship`; a new name there has
 * to be repeated here.
 */
export const form = {
  returned: true,
  remove: 'delObjs',
  sections: { 填报信息: 'createUser' },
} satisfies Form<Violation>
