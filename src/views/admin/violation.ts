/** A tenant's breach of the platform's rules, and the application that follows it. Both are only looked at. */
import { defineBill, type Fields } from '@/bill/define'
import { code, date, long, several, time } from '@/bill/kinds'

export const aboutViolation = (api: string, more: Fields = {}) =>
  defineBill({
    api,
    processDefKey: false,
    objOpt: {
      tenantName: '租户名称',
      tenantShortName: '租户简称',
      creditCode: '统一社会信用代码',
      tenantType: several(code('租户类型', 'tenant_type')),
      tenantStartTime: date('租户正式入驻时间'),
      tenantCode: '租户编码',
      adminAccount: '管理员账号',
      serviceAdministratorUserName: '服务专员',
      violationTime: date('违规日期'),
      violations: long('违规事项'),
      ...more,
      createUser: '创建人',
      createTime: time('创建时间'),
    },
    list: {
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
    },
    form: { saveOrUpdate: false, sections: { 填报信息: 'createUser' } },
  })
