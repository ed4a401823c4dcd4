/*
 * Lets an approver hand out tasks along with his approval. The configurations say which role does
 * what; getTaskConfig turns roles into persons, the client returns its choice to saveApproval, and
 * each row with a person goes out through send. The choice can be remembered per user for
 * initTaskConfig.
 */
import type { Context } from '../../core/context'
import { record, rowsOf, text, type Row } from '../../core/http'
import { day, idOf, now } from '../../core/store'
import { followUps } from './data'
import type { createPeople } from './people'
import { taskBase, type Send } from './tasks'

/**
 * Names the table and begins its routes as well.
 */
const configurations = '/pmcommon/basetaskinfoconfig'

/** Tasks that an approval gives out. */
export function installFollowUps(
  { route, table, seed }: Context,
  people: ReturnType<typeof createPeople>,
  send: Send,
): void {
  // Persons stay empty here, since they depend on the unit and are filled in by getTaskConfig.
  seed(configurations, () =>
    followUps.map(([actionName, mainLevel, mainRole]) => ({
      id: idOf(`follow-up ${actionName}`),
      actionName,
      mainLevel,
      mainRole,
      mainUserId: '',
      mainUserName: '',
      superviseUserId: '',
      superviseUserName: '',
    })),
  )
  // Kept in memory by user id; a later choice replaces the earlier one, and a restart forgets them
  // all.
  const remembered = new Map<string, Row[]>()
  route(`GET ${configurations}/page`, ({ query }) =>
    table(configurations).rows.filter(({ actionName }) => text(actionName).includes(text(query.keyword).trim())),
  )
  route(`GET ${configurations}/initTaskConfig`, ({ user }) => remembered.get(user?.id ?? ''))
  route(`POST ${taskBase}/getTaskConfig`, ({ body, user, post }) => {
    const { configs, createPsmFullId } = record(body)
    return rowsOf(configs).map((config) => {
      // Looks for holders of the role from the creator's unit, or from the caller's own post if
      // the client sends none.
      const persons = people.acting(
        { post: text(config.mainRole) },
        '',
        text(createPsmFullId) || (post?.psmFullId ?? ''),
      )
      return {
        ...config,
        mainUserId: persons.map(({ userId }) => userId).join(','),
        mainUserName: persons.map(({ name }) => name).join(','),
        superviseUserId: user?.userId,
        superviseUserName: user?.name,
      }
    })
  })
  route('PUT /admin/SysApproval/saveApproval', (call) => {
    const { task, projectId, projectName, businessId, rememberConfigTask } = record(call.body)
    const chosen = rowsOf(task)
    // Remembers the whole choice, including rows without a person, which the loop below skips.
    if (rememberConfigTask === true) remembered.set(call.user?.id ?? '', chosen)
    for (const { actionName, mainUserId, mainUserName } of chosen) {
      if (!text(mainUserId)) continue
      // The seven days stand both in the date and in the wording of the demand; change them
      // together.
      const plan = { taskLevel: '20', pbDate: now(), pfDate: `${day(7)} 17:30:00`, demand: '七天内完成' }
      const submitter = { submitUserId: call.user?.userId, submitUserName: call.user?.name }
      const executor = { executeUserId: mainUserId, executeUserName: mainUserName }
      const project = { projectId, projectName, sourceId: businessId }
      send({ taskName: actionName, content: actionName, ...plan, ...submitter, ...executor, ...project }, call)
    }
    return true
  })
}
