/** The evaluation of an employee, item by item, which the approver of the second node writes. */
import { get } from '@/api/client'
import type { BillRecord } from '@/api/types'
import type { At, Entry } from '@/bill/define'
import { asEntries, composed, hidden, lines, options, perLine, shown } from '@/bill/kinds'
import { isFill } from '@/bill/rules'

/** the results that can be given, by the id of their item */
type Page = { results?: Record<string, Entry[]> }
const resultsIn = (at: At) => (at.page as Page).results ?? {}

const whileFilled = (_: object, record: BillRecord, at: At): boolean => isFill()(record, at)
const isUnanswered = (row: { evaluationResultId?: string }, record: BillRecord, at: At): boolean =>
  !row.evaluationResultId && !whileFilled(row, record, at)

/** `items` is the address of the results; `remark` the column in which a row keeps what the approver writes. */
export function evaluation(items: string, remark: 'remark' | 'workPerformance') {
  async function resultsOf(mainId: string): Promise<Entry[]> {
    const query = { mainId, state: '1', isNoPage: true }
    const found = await get<{ id: string; name: string }[] | null>(`${items}/page`, query)
    return asEntries(found)
  }

  return {
    field: lines('员工评价', {
      evaluationContent: shown('评价内容'),
      evaluationContentId: hidden,
      [remark]: '工作表现',
      evaluationResultId: perLine(
        'evaluationContentId',
        options(
          '评价结果',
          async (row, at) => resultsIn(at)[String(row.evaluationContentId)] ?? [],
          'evaluationResult',
        ),
      ),
      unanswered: composed('评价结果', () => '未评价'),
    }),
    settings: {
      rules: {
        [remark]: { editable: whileFilled },
        evaluationResultId: { editable: whileFilled, required: whileFilled },
        unanswered: { visible: isUnanswered },
      },
    },
    /** For a `beside` that the form `waits` for: it does not open with a row that could not be answered. */
    async load(rows: { evaluationContentId?: string }[], at: At): Promise<Page> {
      const known = resultsIn(at)
      const ids = [...new Set(rows.flatMap((row) => row.evaluationContentId || []))]
      const all = await Promise.all(ids.map(async (id) => [id, known[id] ?? (await resultsOf(id))] as const))
      return { results: Object.fromEntries(all) }
    },
  }
}
