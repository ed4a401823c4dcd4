import { defineBill } from '@/bill/define'
import { code, date, inUse, lines, long, number, shown } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { today } from '@/util/date'
import { hazard } from '../hazards'
import { lineOnPage } from '../lineOnPage'

const { riskType, riskElementType, riskDescribe, riskLevel } = hazard

export default defineBill({
  api: '/pmsafe/SeRiskProjectImplementationPlan',
  processDefKey: 'safetyhazard',
  startNodeKey: 'usertask1',
  objOpt: {
    authorizedstrengthDate: date('编制日期'),
    projectName: shown('项目名称'),
    kaleidoscope: '所属公司',
    projectLocation: '项目地点',
    projectScale: '工程规模',
    projectType: inUse(code('工程类型', 'programme_type')),
    structureType: inUse(code('结构类型', 'structure_type')),
    scheduledCommencementDate: date('计划开工日期'),
    plannedCompletionDate: date('计划竣工日期'),
    remark: long('备注'),
    details: lines('危险源信息', {
      riskType,
      riskElementType,
      riskDescribe,
      riskLevel,
      planStartDateConstruction: date('计划施工开始日期'),
      scheduleCompletionDatesForConstruction: date('计划施工完成日期'),
      jobSite: '作业部位',
      jobContent: long('作业内容'),
    }),
  },
  list: {
    pageSize: 10,
    query: { riskType: '1' },
    smartNames: ['projectName', 'kaleidoscope', 'projectScale', 'remark'],
    filterTypes: filteredBy('billStateId', 'projectType', 'structureType'),
    fields: { projectScale: number('工程规模') },
    card: [
      ['projectName', 'authorizedstrengthDate'],
      ['kaleidoscope', 'projectScale'],
    ],
    tags: ['scheduledCommencementDate', 'plannedCompletionDate'],
  },
  form: {
    editable: false,
    dated: false,
    start: (record) => {
      record.authorizedstrengthDate = today()
    },
    required: ['projectName', 'authorizedstrengthDate', 'details'],
    rules: { details: { message: '至少添加一条危险源信息' } },
    lines: {
      details: {
        brief: ['riskLevel', 'jobSite', 'riskDescribe'],
        ...lineOnPage,
      },
    },
  },
  pages: { details: { line: 'details' } },
})
