/*
 * Gives three kinds of employment document their evaluation rows and seeds the result lists those
 * rows refer to. Both sides build ids with the same function from the same words, and that alone
 * links a chosen result to its entry.
 */
import type { Context } from '../../core/context'
import { idOf } from '../../core/store'

/** Item, what its approver writes, and its results from the best down. */
const items = [
  ['工作业绩', '按期完成各项任务，资料齐全。', ['优秀', '良好', '合格', '不合格']],
  ['业务能力', '熟悉规范和流程，能独立处理现场问题。', ['胜任', '基本胜任', '不胜任']],
  ['遵章守纪', '考勤正常，无违纪记录。', ['好', '一般', '差']],
] as const

/** Document, its rows, the column of the approver's words, and where the results are kept. */
const evaluated = [
  ['HrPersonDeparture', 'hrPersonDepartureDetailList', 'remark', 'hrdictretreatapprove'],
  ['HrProbationAssessment', 'hrProbationAssessmentEvaluateList', 'workPerformance', 'hrdictprobationapprove'],
  ['HrContractRenewal', 'hrContractRenewalEvaluateList', 'workPerformance', 'hrdictcontractapprove'],
]

export function installEvaluations({ refine, seed }: Context): void {
  for (const [entity, list, remark, results] of evaluated) {
    // The list's name goes into each id, so equal words in different lists stay distinct.
    const id = (...names: string[]) => idOf(`${results} ${names.join(' ')}`)

    // Each list gets thirteen rows: ten results with state '1', and 待定 once per item with state
    // '0'.
    seed(`/hr/${results}`, () =>
      items.flatMap(([item, , names]) => [
        ...names.map((name) => ({ id: id(item, name), name, mainId: id(item), state: '1' })),
        { id: id(item, '待定'), name: '待定', mainId: id(item), state: '0' },
      ]),
    )
    refine(`/hr/${entity}`, ({ billStateId }, i) => ({
      [list]: items.map(([item, words, names], n) => {
        // Takes one of the two best results, alternating by document and item: document 0 gets 优秀,
        // 基本胜任 and 好. Until completion the result is empty, and the && below passes that emptiness
        // on to the words and the id.
        const result = billStateId === '4' ? names[(i + n) % 2] : ''
        return {
          evaluationContentId: id(item),
          evaluationContent: item,
          [remark]: result && words,
          evaluationResultId: result && id(item, result),
          evaluationResult: result,
        }
      }),
    }))
  }
}
