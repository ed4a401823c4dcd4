/*
 * Derives delegations between colleagues of one tenant and lets running ones be stopped. The
 * derived rows and the stop route share the columns `state` and `stopTime`, so a delegation
 * stopped by request looks like one that was prepared as stopped.
 */
import dayjs from 'dayjs'
import type { Context } from '../../core/context'
import { Answer, list, text } from '../../core/http'
import { day, idOf } from '../../core/store'
import { readOrganisation } from '../../services/organisation/index'

const api = '/admin/SysAgent'
const STOPPED = '2'

/** Delegations: each author lends a role and a menu to a colleague, for some days. */
export function installAgents(context: Context): void {
  const { route, table, refine } = context
  const { members, postOf } = readOrganisation(context)

  refine(api, ({ createUserId, createTime, billStateId }, i) => {
    // A user may occur under several posts, so the main one is picked. Without it there is no
    // client to derive from.
    const client = members().find(({ userId, mainFlag }) => userId === createUserId && mainFlag === '1')
    if (!client) return undefined
    const others = members().filter(({ userId, tenantId }) => userId !== createUserId && tenantId === client.tenantId)
    // Prefers a colleague whose parent path contains the client's department, else takes the first
    // of the tenant. The tenant needs a second user, or `agent` is undefined and `agent.psmId`
    // throws.
    const agent = others.find(({ fullParentId }) => fullParentId.includes(postOf(client).dptId)) ?? others[0]
    const start = dayjs(text(createTime)).add(1, 'day')
    // Takes in rows from index 8 on in state 4. Created on 1 March, such a delegation starts on 2
    // March, was to end on 9 March and stopped on 5 March. A running one ends 5 + i days from
    // today.
    const stopped = billStateId === '4' && i > 7
    return {
      clientPsmId: client.psmId,
      clientPsmName: postOf(client).psm,
      agentPsmId: agent.psmId,
      agentPsmName: agent.name,
      startTime: start.format('YYYY-MM-DD 08:00:00'),
      endTime: (stopped ? start.add(7, 'day') : dayjs().add(5 + i, 'day')).format('YYYY-MM-DD 18:00:00'),
      state: stopped ? STOPPED : '1',
      stopTime: stopped ? start.add(3, 'day').format('YYYY-MM-DD') : null,
      detailList: [
        { businessId: idOf('role 普通员工'), businessName: '普通员工', businessType: '1' },
        { businessId: idOf('menu 系统/任务管理'), businessName: '任务管理', businessType: '2' },
      ],
    }
  })

  route(`POST ${api}/stopAgent`, ({ body }) => {
    const running = list(body)
      .flatMap((id) => table(api).get(id) ?? [])
      .filter(({ state }) => state !== STOPPED)
    if (!running.length) return new Answer({ code: 0, msg: '该代理已经停用', data: false })
    // Those stopped earlier were filtered out, so they keep their first `stopTime`.
    for (const agent of running) table(api).put({ ...agent, state: STOPPED, stopTime: day() })
    return true
  })
}
