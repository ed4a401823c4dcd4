/*
 * Declares the yearly evaluation of suppliers, whose lines are stored as records apart from the
 * bill. `adds` therefore fetches them and joins them to the record, and `saveOrUpdate` takes them
 * off again before the bill itself is sent.
 */
import { entityClient } from '@/api/client'
import { defineBill } from '@/bill/define'
import { date, lines, long, number, shown } from '@/bill/kinds'
import { tellUnanswered } from '@/router/tellUnanswered'
import { sameCode } from '@/util/text'
import evaluationLine from '../PmbaSupplierEvaluationDeatail/bill'
import { evaluatedSupplier, yearlyResult } from '../supplier/assessment'

const api = '/pmba/PmbaSupplierEvaluation'
const client = entityClient<object>(api)

export default defineBill({
  api,
  objOpt: {
    year: shown('评价年度'),
    billDate: date('评价日期'),
    name: long('评价说明'),
    details: lines('评价明细', { ...evaluatedSupplier, annualArea: number('年度合作面积'), ...yearlyResult }),
  },
  list: {
    pageSize: 20,
    smartNames: ['billDate', 'year', 'createUser', 'createTime'],
    filterTypes: { createTime: 20 },
    card: [
      ['year', 'createTime'],
      ['billDate', 'createUser'],
    ],
  },
  form: {
    returned: true,
    remove: 'delObjs',
    required: ['year'],
    rules: { details: { visible: ({ details }) => details.length > 0 } },
    // Its lines are records of their own
    async adds({ id }) {
      // One request with a very large page size stands in for paging. Where no answer with records
      // comes back, `details` is undefined rather than an empty list.
      const found = await entityClient<{ mainId: string | number }>(evaluationLine.api)
        .fetchList({ mainId: id, current: 1, size: 99999 })
        .catch(tellUnanswered)
      // The service does not promise to filter by `mainId`
      return { details: found?.records?.filter(({ mainId }) => sameCode(mainId, id)) }
    },
    // The lines are kept out of the request and put back on the answer, so the caller still has
    // them after saving.
    async saveOrUpdate({ details, ...record }) {
      // A record with an id is updated, one without is added.
      const saved = await (record.id ? client.putObj : client.addObj)(record)
      return { ...saved, details }
    },
  },
})
