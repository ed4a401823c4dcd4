import { defineBill } from '@/bill/define'
import { number } from '@/bill/kinds'
import report from '../PmPostponeReport/bill'

/** The completed postponement reports. */
export default defineBill({
  ...report,
  objOpt: { ...report.objOpt, applyPostpone: number('申请顺延工期（天）') },
  list: {
    ...report.list!,
    query: { billStateId: 4 },
    filterTypes: { createTime: 20, projectName: 20 },
    card: ['projectName', ['province', 'createUser']],
    tags: ['billDate', ...(report.list?.tags ?? [])],
  },
})
