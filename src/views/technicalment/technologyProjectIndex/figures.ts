/** Which register stands behind a figure of the project index, and how its records are asked for and shown. */
import type { AnyBill, AnyList, At, Fields } from '@/bill/define'
import { relabelled } from '@/bill/kinds'
import { COMPLETED } from '@/util/states'
import methods from '../technologyConstructionMethod/bill'
import standards from '../technologyIndustryStandard/bill'
import works from '../technologyOpusRegister/bill'
import patents from '../technologyPatentRegister/bill'
import results from '../technologyResultsRegister/bill'

interface Figure {
  title: string
  bill: AnyBill
  /** the field with the path of the unit that a record counts for */
  unit: string
  /** the field of which the figure counts one code */
  by?: string
  heading: string
  fields: Fields
}

const factsIn = ({ billDate: _date, projectName: _project, remarks: _remarks, ...facts }: Fields): Fields => facts

export const figures: Record<string, Figure> = {
  level: {
    title: '工法',
    bill: methods,
    unit: 'fullDeclareOgnId',
    by: 'methodLevel',
    heading: 'methodName',
    fields: factsIn(methods.objOpt),
  },
  award: {
    title: '科技成果',
    bill: results,
    unit: 'fullCompletedOgnId',
    by: 'awardType',
    heading: 'researchActivityName',
    fields: factsIn(relabelled(results.objOpt, { completedUser: '完成人', awardName: '报奖名称' })),
  },
  opus: {
    title: '论文及著作',
    bill: works,
    unit: 'fullPublishOgnId',
    heading: 'opusName',
    fields: factsIn(works.objOpt),
  },
  patent: {
    title: '专利',
    bill: patents,
    unit: 'fullDeclareOgnId',
    heading: 'researchActivityName',
    fields: { researchActivityName: patents.objOpt.researchActivityName, ...factsIn(patents.objOpt) },
  },
  industry: {
    title: '行业标准',
    bill: standards,
    unit: 'fullWriteOgnId',
    heading: 'standardName',
    fields: factsIn(standards.objOpt),
  },
}

const words = { level: /工法/, patent: /专利/, opus: /论文|著作/, industry: /标准/ }
/** The server's lines tell their register only by what they are called. */
export const pageOf = (lineName: string): string =>
  Object.entries(words).find(([, word]) => word.test(lineName))?.[0] ?? 'award'

export const listOf = ({ unit, by }: Figure, { projectId, fieldName, index }: At['query']): AnyList => ({
  pageSize: 20,
  orderBy: [],
  smartNames: [],
  // The first unit of the index counts only its own records, every other one those below it, too
  filterTypes: index === '0' ? {} : { [unit]: 40 },
  query: () => (projectId ? { [unit]: projectId, ...(by && { [by]: fieldName }), billStateId: COMPLETED } : undefined),
})
