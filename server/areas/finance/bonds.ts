/*
 * Fills in bid bonds, performance bonds and their returns, and serves a single return by id. The
 * amounts of a bond are derived from its project's contract, and a return copies them from a
 * completed bond, so the bonds are refined first.
 */
import type { Context } from '../../core/context'
import { Failure, text, type Row } from '../../core/http'
import { projectOf } from '../../services/masterData/index'
import { completed, finished, less, share } from './books'

const [bid, performance, returns] = ['/fi/PmFcBidBond', '/fi/PmFcPerformanceBond', '/fi/PmFcBondReturn']

export function installBonds({ route, table, refine }: Context): void {
  // For a contract of 50,000,000 the part 0.002 gives a deposit of 100,000, and 0.03 gives
  // 1,500,000.
  const given = (part: number, effectDesc: string) => (bond: Row, i: number) => {
    const project = projectOf(table, bond)
    return {
      ourPosition: '0',
      oppositeId: project.ownerId,
      oppositeName: project.owner,
      projectAmount: project.contractAmount,
      depositAmount: share(project.contractAmount, part),
      effectDesc,
      ...(i % 5 === 0 && { ourCompanyId: null }),
      ...(bond.bondForm === '0' ? { mode: '', term: '' } : { returnTime: '', term: '12个月' }),
    }
  }
  refine(bid, given(0.002, '自开标之日起 90 日内有效'))
  refine(performance, given(0.03, '自合同生效之日起至竣工验收合格后 28 日止'))

  refine(returns, (returned, i) => {
    // Even indexes return bid bonds, odd ones performance bonds, and each pair moves on to the
    // next bond. Index 7 takes performance bond 3, given at least four completed ones. Each table
    // needs at least one completed bond, or there is nothing to copy.
    const bonds = completed(table([bid, performance][i % 2]).rows)
    const { id, ourPosition, projectId, projectName, oppositeName, depositAmount, bondForm, payDate } =
      bonds[Math.floor(i / 2) % bonds.length]
    const penaltyDeduction = share(depositAmount, i % 4 === 3 ? 0.02 : 0)
    return {
      mainId: id,
      ourPosition,
      projectId,
      projectName,
      oppositeName,
      depositAmount,
      bondForm,
      payDate,
      category: String(i % 2),
      depositReturnTime: returned.billDate,
      penaltyDeduction,
      actualReturn: less(depositAmount, penaltyDeduction),
      ...finished(returned),
    }
  })
  route(`GET ${returns}/getById`, ({ query }) => {
    const found = table(returns).get(text(query.id))
    if (!found) throw new Failure('数据不存在或已被删除')
    return found
  })
}
