/*
 * Keeps one ledger entry per case and answers the queries that look at cases as a whole. Entries
 * are seeded from the first instances, and their state is worked out from the completed documents
 * that share the case's caseFinalId. Completion of a document that affects this state rewrites the
 * entry. Time lines gather completed documents of one case by date, while the reports list single
 * trials with the state of their case added.
 */
import { stages } from '../../../src/views/la/lawsuit/stages'
import type { Context } from '../../core/context'
import { dayOf, isCompleted } from '../../core/documents'
import { text, type Call, type Row } from '../../core/http'
import { page, selectRows } from '../../core/query'
import { now } from '../../core/store'
import { labelOf } from '../../services/dictionaries/data'
import { readOrganisation } from '../../services/organisation/index'
import { CLOSING, factsOf, FIRST, labelsOf } from './cases'
import { CHANGE, REGISTER, RENEWAL, SUBSTITUTION, UNSEAL } from './preservation'
import { EVALUATION, EXECUTION, FORENSICS, MINUTES } from './records'

const LEDGER = '/la/LaCaseFinal'
const FIRST_LEVEL = ['1', '3', '5']

/** The major events of a case, by the documents that tell of them. */
const deeds: Record<string, string> = {
  [FIRST]: '法院立案',
  '/la/LaAuthorizeManagement': '委托诉讼代理人',
  [REGISTER]: '冻结银行账户',
  [FORENSICS]: '收到司法鉴定报告',
  [CHANGE]: '变更财产保全',
  [RENEWAL]: '续封冻结账户',
  [SUBSTITUTION]: '置换保全财产',
  [CLOSING]: '案件审结',
  [UNSEAL]: '解除账户冻结',
  [EVALUATION]: '完成案件评价',
}

/** The cases as a whole: their ledger, their time lines and the reports. */
export function installLedger(context: Context): void {
  const { route, table, seed, onCompleted } = context
  const doneIn = (api: string, caseFinalId: unknown): Row[] =>
    table(api).rows.filter((row) => row.caseFinalId === caseFinalId && isCompleted(row))

  // Takes any row with a caseFinalId, be it a first instance, a ledger entry or a trial. Execution
  // outranks closing in caseState, and unsealing outranks renewal in the attachment status. A case
  // both closed and in execution thus reads 执行中 but still has ifConclude 1.
  function stateOf({ caseFinalId }: Row): Row {
    const has = (api: string) => doneIn(api, caseFinalId).length > 0
    const closing = doneIn(CLOSING, caseFinalId).at(0)
    return {
      caseState: has(EXECUTION) ? '执行中' : closing ? '已审结' : '审理中',
      ifConclude: closing ? '1' : '0',
      executingState: has(EXECUTION) ? '1' : '0',
      attachmentRegisterStatus: has(UNSEAL) ? '3' : has(RENEWAL) ? '1' : '0',
      wrongfulAt: closing?.rulingmoney ?? '',
    }
  }

  // The last row counts as the oldest case. Its ledger entry gets the present time on a copy, so
  // the first instance keeps its own createTime. The id is the caseFinalId, which the lookups
  // below depend on.
  seed(LEDGER, () => {
    const [oldest, ...others] = table(FIRST).rows.toReversed()
    const cases = [{ ...oldest, createTime: now() }, ...others].map((first: Row) => ({
      ...factsOf(first),
      ...labelsOf(first),
      ...stateOf(first),
      id: first.caseFinalId,
      billStateId: first.billStateId,
      createTime: first.createTime,
      // Only a suit that was withdrawn has come to its end
      ifFinality: first.billStateId === '3' ? '0' : '1',
    }))
    // Unfinished suits, with ifFinality 1, come first. The sort is stable, so the oldest case
    // stays ahead within its group.
    return cases.toSorted((a, b) => Number(b.ifFinality) - Number(a.ifFinality))
  })
  // These are the four kinds that stateOf reads. A further kind read there must be added here too,
  // or stored entries would go stale.
  for (const api of [CLOSING, EXECUTION, RENEWAL, UNSEAL])
    onCompleted(api, ({ caseFinalId }) => {
      const entry = table(LEDGER).get(text(caseFinalId))
      if (entry) table(LEDGER).put({ ...entry, ...stateOf(entry) })
    })
  route(`GET ${LEDGER}/caseAccount`, ({ query }) => {
    const { ognFullId, sf = '', conclude = '', executing = '', attachmentStatus = '', type: _, ...others } = query
    const { nodeOf } = readOrganisation(context)
    // Cases whose responsible unit isn't found in the organisation drop out.
    const below = table(LEDGER).rows.filter(({ dutyMain }) => nodeOf(text(dutyMain))?.fullId.includes(text(ognFullId)))
    // The page sends short names for these columns, so they are taken out of the query and put
    // back under the names that the rows use.
    const ticked = {
      ifFinality: sf,
      ifConclude: conclude,
      executingState: executing,
      attachmentRegisterStatus: attachmentStatus,
    }
    return page(selectRows(below, { ...others, ...ticked }), query)
  })

  // The case is found by its code, then its documents by the ledger id. Documents of the same day
  // keep the order of the given kinds.
  const timeLine = (name: string, apis: string[], tell: (row: Row, api: string) => Row) =>
    route(`GET ${LEDGER}/${name}`, ({ query }: Call) => {
      const id = table(LEDGER).find(({ caseCode }) => caseCode === query.caseCode)?.id
      return apis
        .flatMap((api) => doneIn(api, id).map((row) => ({ holdDate: dayOf(row), ...tell(row, api) })))
        .toSorted((a, b) => a.holdDate.localeCompare(b.holdDate))
    })
  const trials = stages.map(({ entity }) => `/la/${entity}`)
  // The position in trials leads back to the stage, as both lists have the same order.
  timeLine('caseTimeLine', trials, ({ id, courtName, caseNo }, api) => ({
    caseId: id,
    content: `审理业务:${stages[trials.indexOf(api)].name}\n${text(courtName)}\n${text(caseNo)}`,
  }))
  timeLine('minutesTimeLine', [MINUTES], ({ id, processdescription }) => ({
    minutesId: id,
    content: processdescription,
  }))
  timeLine('executionTimeLine', [EXECUTION], ({ id, executionway, executionmoney }) => ({
    minutesId: id,
    content: `${labelOf('la_zxfs', executionway)} ${text(executionmoney)} 元`,
  }))
  timeLine('deedsTimeLine', Object.keys(deeds), (row, api) => ({
    caseId: row.id,
    content: `${dayOf(row)} ${deeds[api]}`,
    timestamp: `${api}/form`,
  }))

  // A case appears once for each of its trials not in state 0. State is merged in before the
  // filter runs, because some of the filters read ifConclude and executingState from it.
  const report = (name: string, belongs: (trial: Row) => boolean) =>
    route(`GET ${LEDGER}/${name}`, ({ query }) => {
      const rows = trials
        .flatMap((api) => table(api).rows)
        .filter(({ billStateId }) => billStateId !== '0')
        .map((trial): Row => ({ ...trial, ...stateOf(trial), sourceId: trial.id }))
      return page(selectRows(rows.filter(belongs), query), query)
    })
  const isFirstLevel = ({ inquisitionStage }: Row) => FIRST_LEVEL.includes(text(inquisitionStage))
  // This report and the next split the trials between them, with no trial in both.
  report('managementTrialPage', isFirstLevel)
  report('twoInstancePage', (trial) => !isFirstLevel(trial))
  report('concludePage', (trial) => isFirstLevel(trial) && isCompleted(trial) && trial.ifConclude === '1')
  report('finalityPage', (trial) => isCompleted(trial) && trial.ifConclude === '1')
  report('executionPage', (trial) => isCompleted(trial) && trial.executingState === '1')
}
