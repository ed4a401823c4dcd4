/*
 * Builds the three judgements on suppliers: prequalification, yearly evaluation and misconduct.
 * Scores and choices come from hashes of ids or from the row's position, not from random numbers.
 * Yearly evaluations are seeded as headers, and their lines are then made from those headers, so
 * the order of the two seeds follows that dependence. The calls by supplier go through
 * `completedFor`, so drafts and records awaiting approval are not returned there.
 */
import dayjs from 'dayjs'
import { money, sum } from '../../core/amounts'
import type { Context } from '../../core/context'
import { list, pick, rowsOf, text, type Call, type Row } from '../../core/http'
import { selectRows } from '../../core/query'
import { day, idOf } from '../../core/store'
import { authorOf, completed } from '../../services/masterData/completed'
import { supplierBase } from '../../services/masterData/index'
import { hash } from '../../services/samples/scene'

const prequalifications = '/pmba/pmbaprequalification'
const descriptions = '/pmba/badictdsupplierapprove'
const evaluations = '/pmba/PmbaSupplierEvaluation'
const evaluationLines = '/pmba/PmbaSupplierEvaluationDeatail'
const misconduct = '/pmba/pmbasupplierbottom'

/** What a prequalification looks at, and its descriptions from the best down. The last of each is no longer in use. */
const criteria: [name: string, most: number, isKey: boolean, descriptions: string[]][] = [
  ['企业资质', 30, true, ['资质齐全，等级高于要求', '资质齐全，等级符合要求', '资质正在延期办理']],
  ['同类业绩', 30, false, ['近三年 5 项以上', '近三年 2 至 4 项', '近五年 2 项以上']],
  ['财务状况', 20, false, ['连续三年盈利', '近一年盈利', '未提供审计报告']],
  ['安全与信誉', 20, true, ['无事故及失信记录', '有一般处罚，已整改', '有未结诉讼']],
]

/** `grade` is the code of level, lock period and conclusion alike. */
const offences: [type: string, area: string, grade: string, complaint: string][] = [
  ['履约不及时', '进度管理', '0', '两次未按约定日期履约，经书面催告后才到位，影响现场工序三天。'],
  ['质量不合格', '质量管理', '1', '抽检两批次不合格，整改不及时，造成局部返工。'],
  ['不服从现场管理', '安全管理', '0', '进场人员未参加安全教育，多次不按规定佩戴防护用品。'],
]

export function installAssessments(context: Context): void {
  const { route, table, seed, refine, sample } = context
  const suppliers = () => table(supplierBase).rows
  const named = ({ id, name }: Row) => ({ supplierId: id, supplier: name })
  // `params.id` is the supplier's id, not the id of a record. Only state 4 passes.
  const completedFor = (base: string, { params }: Call) =>
    table(base).rows.filter(({ supplierId, billStateId }) => supplierId === params.id && billStateId === '4')

  // A description's id comes from its text alone, so no text may occur under two criteria.
  // `mainId` matches the `evaluationProjectId` of the scored lines below. The third description of
  // each criterion gets state 0.
  seed(descriptions, () =>
    criteria.flatMap(([project, , , names]) =>
      names.map((name, i) => ({ id: idOf(name), name, mainId: idOf(project), state: i < 2 ? '1' : '0' })),
    ),
  )
  route(`GET ${descriptions}/page`, ({ query }) => selectRows(table(descriptions).rows, query))

  /** The oldest ones, which are completed, are about the first suppliers of the register. */
  const supplierAt = (base: string, i: number) => suppliers()[(table(base).rows.length - 1 - i) % suppliers().length]

  refine(prequalifications, (row, i) => {
    // Counts from the end of the table: with 30 rows, row 29 gets the first supplier and row 28
    // the second.
    const supplier = supplierAt(prequalifications, i)
    const details = criteria.map(([name, most, isKey, names]) => {
      // The rank is 0 or 1, so the third description, no longer in use, is not chosen. Rank 1
      // costs a fifth of the marks: 30 becomes 24 and 20 becomes 16. The total therefore lies
      // between 80 and 100.
      const rank = hash(row.id + name) % 2
      return {
        id: idOf(row.id + name),
        evaluationProjectId: idOf(name),
        evaluationProject: name,
        standardScore: String(most),
        itemDesc: idOf(names[rank]),
        score: String(most * (1 - rank / 5)),
        keyItem: isKey ? '是' : '否',
      }
    })
    return {
      ...named(supplier),
      supplierCategory: list(supplier.type)[0],
      scope: supplier.scope,
      totalScore: sum(details, 'score').toString(),
      reviewResults: '0',
      evaluationNotes: '证照原件已核对，现场考察情况与申报资料一致。',
      details,
    }
  })
  route(`GET ${prequalifications}/getBySupplierId/:id`, (call) =>
    rowsOf(completedFor(prequalifications, call)[0]?.details),
  )

  // This year's is being written, and last year's waits for its approval
  const draft = { billStateId: '0', billState: '编辑中' }
  const sent = { billStateId: '1', billState: '处理中' }
  // The position in this list is the number of years back, and an empty object leaves the
  // evaluation completed. This year's is dated today, the others on the first of January after the
  // year they judge.
  seed(evaluations, () =>
    [draft, sent, {}, {}, {}].map((state, ago) => {
      const year = dayjs().year() - ago
      const author = authorOf(context, ago ? 'wangxuemei' : 'admin')
      return {
        ...completed(`evaluation ${year}`, `NDPJ${year}`, author, ago ? `${year + 1}-01-01` : day()),
        ...state,
        year: String(year),
        name: `${year} 年度在册供方履约情况综合评价`,
      }
    }),
  )
  // `ago` is the row's position in the evaluations, so it relies on the newest year standing
  // first. The number of suppliers judged falls from 10 to 8, 6, 4 and 2 as the years go back.
  seed(evaluationLines, () =>
    table(evaluations).rows.flatMap(({ id, year, billDate, createUser, billStateId, billState }, ago) =>
      suppliers()
        .slice(0, 10 - ago * 2)
        .map((supplier) => {
          // One key per evaluation and supplier feeds all the figures. A hash of 100 gives score
          // 94, two signed contracts, an output of 1,800,200 and the best grade.
          const key = `${id} ${supplier.id}`
          // Scores run from 72 to 97, so the lowest grade given covers 72 to 79.
          const score = 72 + (hash(key) % 26)
          const signed = 1 + (hash(key) % 3)
          // The state of the evaluation replaces the completed one, so the lines of a draft are
          // drafts too.
          return {
            ...completed(key, '', { createUser }, text(billDate)),
            billStateId,
            billState,
            ...named(supplier),
            ...pick(supplier, ['creditCode', 'operName']),
            mainId: id,
            year,
            dateEvaluation: billDate,
            signedContractsNum: String(signed),
            performedContractsNum: String(signed + (score % 2)),
            annualOutputValue: money(signed * (900_000 + (hash(key) % 2_400_000))),
            annualArea: String(signed * 18_600),
            annualAssessmentScore: String(score),
            evaluationGrading: score >= 90 ? '优秀' : score >= 80 ? '良好' : '合格',
          }
        }),
    ),
  )
  // Answers with lines although the path names the evaluations, because only the lines carry a
  // supplier.
  route(`GET ${evaluations}/getBySupplierId/:id`, (call) => completedFor(evaluationLines, call))

  sample(misconduct, { by: ['合约成本部', '物资设备部经理'] })
  refine(misconduct, (row, i) => {
    const supplier = supplierAt(misconduct, i)
    // The offences repeat after the third row, so row 3 is again about late performance.
    const [type, auditContent, grade, badBehavior] = offences[i % offences.length]
    // The same verdict goes on the record and on its only detail line, so the two agree.
    const verdict = { leavel: grade, timeLimit: grade, adjustment: grade }
    return {
      ...named(supplier),
      ...pick(supplier, ['supplierManager', 'supplierManagerPhone']),
      ...verdict,
      evaluationHierarchy: '3',
      dept: row.createDpt,
      deptId: row.createDptId,
      user: row.createUser,
      badBehavior,
      details: [{ id: idOf(`offence ${row.id}`), type, auditContent, ...verdict }],
    }
  })
  route(`GET ${misconduct}/getBySupplierId/:id`, (call) => completedFor(misconduct, call))
}
