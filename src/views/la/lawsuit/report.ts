/** Lists of cases by how far they have come. A row stands for one trial, which its case number opens. */
import { base } from '@/api/la/LaCaseFinal'
import { defineBill, type Cell, type List, type RecordOf } from '@/bill/define'
import { amount, hidden } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { ofCase } from './caseRecord'
import { formOf, stages } from './stages'

const objOpt = {
  ...ofCase,
  caseTierName: '案件层级',
  courtName: '管辖法院/仲裁委',
  amount: amount('标的额'),
  wrongfulAt: amount('裁决金额'),
  preservationAmount: amount('保全金额'),
  inquisitionStage: hidden,
  sourceId: hidden,
}
type Row = RecordOf<typeof objOpt>

const cardWith = (sum: Cell<Row>): List<Row>['card'] => [
  ['caseNo', 'crimeDate'],
  'caseName',
  ['subjectLitigationName', sum],
]
const asItComes = (key: 'amount' | 'wrongfulAt') => (row: Row) => String(row[key] ?? '')

const searched = [
  'caseName',
  'caseCode',
  'crimeDate',
  'caseNo',
  'caseTierName',
  'subjectLitigationName',
  'dutyMainName',
  'projectName',
  'preservationAmount',
  'courtName',
  'judge',
  'caseOfficerName',
] as const

/** Cases by what is claimed. */
export const disputed = {
  smartNames: [...searched, 'amount', 'caseState'],
  filterTypes: filteredBy('crimeType', 'caseAgainst', 'ourPosition', 'ifProjectSuit'),
  card: cardWith(asItComes('amount')),
  tags: ['ourPosition', 'caseTierName', 'crimeType'],
} satisfies Partial<List<Row>>
export const underTrial = { ...disputed, card: cardWith('amount'), stamp: false } satisfies Partial<List<Row>>
export const underAppeal = { ...disputed, smartNames: [...searched, 'caseState', 'amount'] } satisfies Partial<
  List<Row>
>

/** Cases by what was awarded. */
export const awarded = {
  smartNames: [
    'caseName',
    'caseCode',
    'caseNo',
    'subjectLitigationName',
    'dutyMainName',
    'projectName',
    'courtName',
    'judge',
    'caseOfficerName',
    'createUser',
    'createTime',
  ],
  card: cardWith(asItComes('wrongfulAt')),
  tags: ['ourPosition', 'caseTier', 'crimeType'],
} satisfies Partial<List<Row>>

export const FIRST_LEVEL = ['1', '3', '5']
export const SECOND_LEVEL = ['2', '4']
export const ANY_LEVEL = [...FIRST_LEVEL, ...SECOND_LEVEL]

/** `opened` are the codes of the stages to which its rows lead. */
export const report = (call: string, opened: string[], list: Omit<List<Row>, 'pageSize'>) =>
  defineBill({
    api: base,
    processDefKey: false,
    objOpt,
    list: {
      fetchList: `${base}/${call}`,
      pageSize: 10,
      orderBy: [],
      titleOpens: true,
      open({ inquisitionStage, sourceId }) {
        const stage = stages.find(({ code }) => code === String(inquisitionStage) && opened.includes(code))
        return stage && sourceId ? { page: formOf(stage.entity), operateType: 'view', id: sourceId } : undefined
      },
      ...list,
    },
    form: { saveOrUpdate: false },
  })
