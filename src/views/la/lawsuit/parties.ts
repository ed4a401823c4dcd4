/** The people of a trial. They come with its record and go back unchanged. */
import { code, lines, whether } from '@/bill/kinds'

const cisPosition = '当事人顺位'
const named = {
  disputingName: '当事人名称',
  disputingIdentity: code('当事人身份', 'la_dsrsf'),
  identity: '社会信用代码/身份证号',
}

const litigant = {
  cisPosition,
  ifDisputing: whether('是否合同当事方'),
  disputingIdentity: named.disputingIdentity,
  disputingName: named.disputingName,
  identity: named.identity,
  priority: whether('是否主张优先权'),
}
export const litigants = {
  laFirstPlaintiffList: lines('原告', litigant),
  laFirstDefendantList: lines('被告', litigant),
  laFirstThirdList: lines('第三人', { ...litigant, haveIndependent: code('有无独立请求权', 'have_or_nohave') }),
}

/** One side of a later trial; `roles` is the dictionary of what its parties were before. */
export const side = (title: string, roles: string) =>
  lines(title, { cisPosition, appelleeIdentity: code(`${title}身份`, roles), ...named })
export const thirdParties = lines('第三人', { cisPosition, ...named })

export const agents = (authority = '法务代理授权类型') =>
  lines('代理人', {
    agenttype: '委托人类型',
    personname: '姓名',
    phone: '联系方式',
    ognname: '所在单位',
    posname: '岗位',
    authorizetype: code(authority, 'la_sqlx'),
  })
