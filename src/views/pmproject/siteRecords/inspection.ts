/** Inspections that go through a list of items: the project's own, and the enterprise's. */
import { entityClient } from '@/api/client'
import { defineBill, type Field, type Lines, type RecordOf } from '@/bill/define'
import { code, date, files, fixed, lines, long, shown } from '@/bill/kinds'
import { keysOf } from '@/util/list'
import { COMPLETED, EDITING } from '@/util/states'

const item = {
  name: '检查项目',
  riskType: '隐患类别',
  riskLevel: code('安全隐患级别', 'pm_danger_level'),
  inspPoints: long('检查要点'),
  standard: long('检查标准'),
  score: '标准得分',
  checkScore: '检查得分',
  inspResults: code('检查结果', 'insp_results'),
  nonconformities: long('不合格事项'),
  rectificationDate: date('整改时限'),
  rectificationPerson: '整改责任人',
  rectificationRequirement: long('整改要求'),
  rectificationState: code('整改状态', 'rectification_state'),
}
type Item = RecordOf<typeof item, { id: string }>

export const findings = {
  inspectList: shown('检查表'),
  billDate: fixed(date('检查日期')),
  inspectionExplain: long('检查说明'),
  remarks: long('备注'),
  details: lines('检查项目', { ...item, attachment: files('附件') }),
}
export const everyInspectionNeeds = [
  'projectName',
  'inspectionType',
  'inspectBasis',
  'billDate',
  'inspectionExplain',
  'details',
] as const

export const filterTypes = { createTime: 20, stopResaonId: 30, billStateId: 30 }

export const items = {
  brief: ['inspResults', 'score', 'checkScore', 'nonconformities', 'rectificationState'],
  open: ({ id: detailsId }, row) => ({ page: 'details', id: row.id, detailsId, row }),
} satisfies Lines<Item, { id: string }, object>

/** One item, read with its inspection and completed under its own id at the inspection's address. */
export const itemPage = (api: string, inspectionType: Field) =>
  defineBill({
    api,
    title: '检查项目',
    processDefKey: false,
    objOpt: { inspectionType, ...item },
    form: {
      ids: ['id'],
      async getObj(_, { query }) {
        if (!query.id) return undefined
        const inspection = await entityClient<{ details: (Item | null)[] | null }>(api).getObj(query.id)
        return inspection?.details?.find((one) => one && String(one.id) === query.detailsId)
      },
      beside: (_, { row, query }) => ({ inspectionType: query.type ?? row?.inspectionType }),
      editable: false,
      dated: false,
      submit: ({ id, billStateId }, { row, post }) =>
        Boolean(id) && billStateId !== COMPLETED && row?.billStateId === EDITING && row.createUserId === post.userId,
      tabs: () => ({
        基本信息: ['inspectionType', ...keysOf(item)],
        附件信息: 'files',
      }),
      sections: { 整改信息: 'nonconformities' },
      rules: { rectificationState: { visible: ({ rectificationState }) => Boolean(rectificationState) } },
    },
  })
