/*
 * Builds the demo data for customers and serves the routes that change them, from the common pool
 * through release and formalisation to violations and their lifting. A customer is computed from a
 * number, so the same number yields the same person, company and licence wherever it is used. The
 * pool is the source for released and formal customers, which copy rows that held() reads from it,
 * while registrations, violations and unfreezings call customer() at offsets of their own. The
 * routes work on the same tables, so their changes show in later reads.
 */
import type { Context } from '../core/context'
import { isCompleted } from '../core/documents'
import { changed } from '../core/entities'
import { Failure, list, pick, record, rowsOf, text, type Row } from '../core/http'
import { day } from '../core/store'
import { userIdOf } from '../services/organisation/index'

const base = (entity: string) => `/customer/Customer${entity}`
const pool = base('Openpool')
const follow = `${base('OpenpoolConnectDetail')}/follow`

const cities = ['江州', '云州', '湖阳']
const firms =
  '宏远建设 中泰路桥 恒基建工 华盛市政 东方装饰 金鼎钢构 安达机电 绿洲园林 永固基础 新城建筑 瑞丰水利'.split(' ')
const names = '张伟民 王丽娟 赵国强 陈晓东 刘慧敏 杨志刚 黄雅芳 吴建军 徐明辉 孙海燕 朱永康 胡文静 林振华'.split(' ')
const messages = [
  '想了解项目成本管理，希望安排演示。',
  '有十余个在建项目，咨询按项目收费的价格。',
  '希望先试用物资和合同管理。',
]

/** The nth customer; no two of the first hundred are alike. */
function customer(n: number): Row {
  // Three cities and eleven firms share no factor and give 33 pairs; the word added from 33 and
  // the other from 66 keep company names distinct for n from 0 to 98. For n = 40 this makes
  // 云州绿洲园林集团有限公司.
  const city = cities[n % cities.length]
  // The phone number keeps its eleven digits while 2000 + n * 37 has four, which holds up to n =
  // 216.
  return {
    name: names[n % names.length],
    company: `${city}${firms[n % firms.length]}${n < 33 ? '' : n < 66 ? '集团' : '工程'}有限公司`,
    phone: `1385710${2000 + n * 37}`,
    businessLicenseNumber: `91330100MA2J${40210 + n * 173}K`,
    companyType: '0',
    nature: String(n % 2),
    area: `${city}市`,
    message: messages[n % messages.length],
  }
}

function tenantOf({ company, businessLicenseNumber, phone }: Row, n: number): Row {
  // The short name skips the two characters of the city and takes the four of the firm: 江州宏远建设有限公司
  // gives 宏远建设. Both dates move back with n, so the term stays 365 days; at n = 70 it has 295
  // left.
  return {
    tenantName: company,
    tenantShortName: text(company).slice(2, 6),
    businessLicenseNumber,
    tenantType: '0',
    tenantNumber: `T${1021 + n}`,
    startTime: `${day(-n)} 09:00:00`,
    endTime: `${day(365 - n)} 18:00:00`,
    adminNumber: phone,
  }
}

export default function installCustomers({ sample, refine, route, table }: Context): void {
  const held = (i: number) => {
    // The comparison is strict, so isIn has to be the number 1. At least one row must be held:
    // with none, i % 0 is NaN and the destructuring below throws.
    const rows = table(pool).rows.filter(({ isIn }) => isIn === 1)
    const { details: _lines, customerPositive: _tenant, customerTestAccount: _account, ...row } = rows[i % rows.length]
    return row
  }
  const customerKeys = [...Object.keys(customer(0)), 'consultBusiness', 'applyType', 'sourceChannels', 'trackState']

  // Starting at 50 keeps registrations apart from the first fifty pool customers. The licence
  // number moves to creditcode, the name this document has for it.
  refine(base('Register'), (_, i) => {
    const { businessLicenseNumber: creditcode, ...rest } = customer(50 + i)
    return { ...rest, creditcode, person: rest.name }
  })

  sample(pool, {
    values: { inWhy: ['超过 30 天未跟进', '原归属人调岗', '官网留资，尚未分配'] },
    lines: {
      details: [
        { connectKey: '0', plan: '整理需求清单，下周安排演示。', remarks: '' },
        { connectKey: '1', plan: '发送实施方案和报价。', remarks: '' },
        { connectKey: '2', plan: '等待客户内部审批。', remarks: '' },
      ],
    },
  })
  refine(pool, (row, i) => {
    const who = customer(i)
    const isIn = row.isIn ?? 1
    // What no list tells apart lies with the first demo account
    const holder = row.isIn === undefined ? [userIdOf('admin'), '林远航'] : [row.createUserId, row.createUser]
    const [belonger, belongerName] = isIn ? holder : ['', '']
    const account = {
      id: row.id,
      num: '5',
      allotTime: day(-20),
      endTime: day(10),
      information: '试用环境，含项目和物资管理。',
    }
    // Follow-ups are a week apart and each is due when the next one takes place: 21, 14 and 7 days
    // ago, with the last one's next contact falling today.
    const details = rowsOf(row.details).map((line, n) => ({
      ...line,
      person: row.createUser,
      customerName: who.name,
      customerPhone: who.phone,
      connectState: '1',
      connectNowTime: `${day(n * 7 - 21)} 10:00:00`,
      connectNextTime: `${day(n * 7 - 14)} 10:00:00`,
    }))
    // A customer nobody holds has neither tenant nor test account. Among held ones the row number
    // mixes the cases: row 0 has neither, row 1 both, row 2 just the account, row 3 just the
    // tenant.
    return {
      ...who,
      isIn,
      belonger,
      belongerName,
      details,
      customerPositive: isIn && i % 2 ? tenantOf(who, i) : null,
      customerTestAccount: isIn && i % 3 ? account : null,
    }
  })

  sample(base('Release'), { values: { intoWhy: ['客户本年度没有预算。', '多次联系未果。', '客户已选用其他系统。'] } })
  refine(base('Release'), (_, i) => ({ ...pick(held(i), customerKeys), customerOpenpool: held(i) }))
  refine(base('Positive'), (_, i) => ({
    ...pick(held(i), customerKeys),
    ...tenantOf(held(i), i),
    creditCode: undefined,
    customerOpenpool: held(i),
  }))

  const violations = ['多人共用同一账号。', '服务费逾期 60 天未缴。', '上传与业务无关的文件。']
  const specialists = ['汪洋', '蒋欣然', '郭振宇']
  sample(base('Violation'), { values: { violations } })
  sample(base('Unfreeze'), {
    values: { violations, unfreezeReason: ['已整改并提交承诺书。', '欠费已缴清。', '文件已删除。'] },
  })
  for (const entity of ['Violation', 'Unfreeze'])
    refine(base(entity), (_, i) => {
      // Both documents use the same number, so the nth unfreezing concerns the tenant of the nth
      // violation.
      const tenant = tenantOf(customer(70 + i), 70 + i)
      return {
        ...pick(tenant, ['tenantName', 'tenantShortName']),
        creditCode: tenant.businessLicenseNumber,
        tenantType: i % 4 ? '0' : '0,1',
        tenantCode: tenant.tenantNumber,
        adminAccount: tenant.adminNumber,
        serviceAdministratorUserName: specialists[i % specialists.length],
        ...(entity === 'Unfreeze' && { unfreezeServiceAdministratorUserName: specialists[i % specialists.length] }),
        tenantStartTime: day(-500 - i * 9),
        violationTime: day(-10 - i * 14),
      }
    })

  const found = (id: unknown) => {
    const row = table(pool).get(text(id))
    if (!row) throw new Failure('客户不存在或已被删除')
    return row
  }
  route(`GET ${follow}/:id`, ({ params }) => found(params.id))
  route(`PUT ${follow}`, ({ body }) => {
    // An unknown id throws here, before anything is written.
    const stored = found(record(body).id)
    // Fields the body leaves out keep their stored values. The id and version come last, so the
    // body can't set them: a stored version of '3' becomes '4' whatever was sent.
    return table(pool).put({ ...stored, ...record(body), id: stored.id, version: String(Number(stored.version) + 1) })
  })
  route(`PUT ${pool}/handover`, ({ query }) => {
    // All ids are looked up before the first row is put, so one unknown id fails the whole
    // handover and leaves the pool as it was.
    for (const row of list(query.ids).map(found))
      table(pool).put({ ...row, isIn: 1, belonger: text(query.userid), belongerName: text(query.userName) })
    return true
  })
  // A formalisation is sent without its customer, and keeps him
  route(`PUT ${base('Positive')}`, ({ body }) => {
    const given = record(body)
    const stored = table(base('Positive')).get(text(given.id))
    if (!stored) throw new Failure('数据不存在或已被删除')
    const customerOpenpool = given.customerOpenpool ?? stored.customerOpenpool
    return table(base('Positive')).put(changed(stored, { ...given, customerOpenpool }))
  })
  route(`GET ${base('Positive')}/checkBusinessLicenseNumber`, ({ query }) => {
    const number = text(query.businessLicenseNumber)
    // Just completed formalisations block a number; one still in progress doesn't.
    if (table(base('Positive')).find((one) => isCompleted(one) && one.businessLicenseNumber === number))
      throw new Failure('该统一社会信用代码已存在正式租户')
    return true
  })
}
