import type { Context } from '../../core/context'
import { Failure, list, record, text, type Call } from '../../core/http'
import { portalOf } from './supplier'

/** Each line is a method and a pattern of paths; it covers what lies below them, too. */
function calls(lines: string) {
  const pattern = new RegExp(`^(${lines.trim().split(/\n\s*/).join('|')})(/|$)`, 'i')
  return ({ method, path }: Call) => pattern.test(`${method} ${path}`)
}

/** What is published to everybody, and what is answered for the one who asks. */
const isOpen = calls(`
  GET /supplier
  POST /supplier/(PmBaLiaison|PmBaSubcontractorAuth|PmBaBidInfoEnroll|PmMiMrOrder/initDelivery|SupplierDelivery$)
  GET /(admin|pmcommon)/dict/type
  GET /admin/(menu|SysMenuCollect|SysTenantMenu|SysBusinessConfig|basedatainfodetail|SysHomeNotice|SysEnterprise)
  GET /admin/(im/calHeader|qrcode|syspasswordconfig|sysuserschedule/(today|month)|sysbasetaskinfo/page)
  GET /admin/org/(get(Tree)?OrgList|getPostListByKeyword|getOrgIdsByMenuId)
  GET /admin/user/(info|get(Curr)?UserInfo|getPasswordModFlag|unbindSocial)
  (PUT|POST) /admin/user/(updateAvatar|updateAgreeSecrecy|modifyPassword)
  POST /admin/(sys-file|log|social|sysuserschedule|sysbasetaskinfo/getTaskConfig)
  DELETE /auth/token/logout
  GET /oa/(OaNews|OaMetting/(homepage|monthIcon))
  GET /customer/(CustomerMessagePushAndRelease|AppVersionManagement)
  GET /pmba/(badictdsupplierapprove|PmBaBidInfoIssueFinal/getBidInfoByBidIssueId)
  GET /pmcommon/(basetaskinfoconfig|basetriggerfunction)
  GET /weixin/SysWeixinConfig
  GET /act/common/process/(list|waitTasks|doneTasks|task|next-taskNodes|executors)
  POST /act/common/process/(advance|back|abort|transfer|special)
`)

/** What he may ask about a record, if it is his. */
const isAboutRecord = calls(`
  (PUT|DELETE) /supplier/(PmBaLiaison|PmBaSubcontractorAuth|PmBaBidInfoEnroll|SupplierDelivery)
  PUT /supplier/SupplierInitFundsAccount
  (GET|PUT|DELETE) /admin/sysuserschedule
  (GET|PUT) /pmba/PmBa((Sub|Ma|Ren|Other)contractSettle|MacontractFinal)
  GET /pmba/PmBa(Sub|Rent|Other)contractFinal
  GET /pmba/PmBaPayContract/(settleValid|grandSubSettleDetail|getSubContractAmount)
  (GET|POST|PUT) /admin/SysApproval
  (GET|POST) /act/common/process/(start|processChartInfo)
`)
const recordKeys = ['id', 'dataId', 'mainId', 'businessId', 'contractId']
/** The only list that is about one record is that of its opinions. */
const listsAll = ({ path, query }: Call): boolean =>
  /\/page$/i.test(path) && !(/SysApproval/i.test(path) && text(query.mainId))

/** An app whose answer got lost looks for what he has entered himself. */
const isOwnEntries = calls('GET /admin/sysuserschedule/page')

/** A supplier's login reaches what the portal asks for, and nothing else of the firm. */
export function installGate(context: Context): void {
  const { guard, table, baseOf } = context
  const { isHis } = portalOf(context)

  guard((call) => {
    if (!call.user?.creditCode || isOpen(call)) return
    if (isOwnEntries(call) && call.query.createUserId === call.user.userId) return
    const given = [call.params, call.query, record(call.body)]
    const named = [...list(call.body), ...given.flatMap((values) => recordKeys.flatMap((key) => list(values[key])))]
    if (!isAboutRecord(call) || !named.length || listsAll(call)) throw new Failure('没有访问权限', 403)
    for (const id of named) {
      // A table that nobody has read yet is not searched
      const base = baseOf(id) ?? call.path.split('/', 3).join('/')
      const row = table(base).get(id)
      if (row && !isHis(call)(row) && row.createUserId !== call.user.userId) throw new Failure('数据不存在或已被删除')
    }
  })
}
