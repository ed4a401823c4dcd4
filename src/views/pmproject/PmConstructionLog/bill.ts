import { IN_WORK, onlyProject } from '@/api/project/PmProjectInfo'
import { defineBill } from '@/bill/define'
import { code, date, files, long, projectOnly, shown } from '@/bill/kinds'
import { filteredBy, oneOpenPerProject } from '@/bill/rules'
import { toast, whileLoading } from '@/platform/dialog'
import { tellUnanswered } from '@/router/tellUnanswered'
import { byDay, byNight, joinRanges, temperatures, withRanges } from '../siteRecords/temperatures'

const api = '/pmproject/PmConstructionLog'

type Log = Record<'id' | 'projectId' | 'projectName' | 'projectCode', string>

const refusalOf = async (log: Log): Promise<string | undefined> =>
  log.projectId ? oneOpenPerProject(api)(log) : undefined

/** A project that has an open log, or of which that cannot be told, is given up again. */
async function keepFreeProject(log: Log, asked = refusalOf(log)): Promise<void> {
  try {
    const refusal = await asked
    if (!refusal) return
    toast(refusal)
  } catch (error) {
    tellUnanswered(error)
  }
  log.projectId = log.projectName = log.projectCode = ''
}

export default defineBill({
  api,
  objOpt: {
    projectName: projectOnly('项目名称', { projectId: 'id', projectCode: 'projectCode' }),
    billDate: date('施工日期'),
    responsibilities: code('分管职责', 'pm_responsibilities'),
    createUser: shown('责任人'),
    createPos: shown('职务'),
    daytimeWeatherConditions: code('天气状况', 'weather_condition'),
    daytimeWindPower: code('风力', 'wind_power'),
    ...byDay('白天温度范围(最高)', '白天温度范围(最低)'),
    daytimeWindDirection: code('风向', 'wind_direction'),
    nightWeatherConditions: code('夜间天气状况', 'weather_condition'),
    nightWindPower: code('夜间风力', 'wind_power'),
    ...byNight('夜间温度范围(最高)', '夜间温度范围(最低)'),
    nightWindDirection: code('夜间风向', 'wind_direction'),
    constructionPosition: '施工部位',
    constructionContent: long('施工内容'),
    mainOperationUnit: '主要作业单位',
    problemDescription: long('施工中问题说明'),
    disposalMeasures: long('处置措施'),
    remarks: long('备注'),
    attachment: files('附件'),
  },
  list: {
    pageSize: 20,
    smartNames: ['projectName', 'createUser', 'createTime'],
    filterTypes: filteredBy(
      'billStateId',
      'daytimeWeatherConditions',
      'daytimeWindPower',
      'nightWeatherConditions',
      'nightWindPower',
    ),
    card: ['projectName', ['createTime', 'createUser']],
    tags: ['billDate', 'responsibilities'],
    add: true,
  },
  form: {
    ...withRanges(api),
    returned: true,
    remove: 'delObj',
    async start(record, { post }) {
      record.createPos = post.pos
      joinRanges(record)
      const only = await onlyProject({ state: IN_WORK })
      if (!only) return
      record.projectId = only.id
      record.projectName = only.projectAbbreviation
      record.projectCode = only.projectCode
      await keepFreeProject(record)
    },
    sections: { 白天: 'daytimeWeatherConditions', 夜间: 'nightWeatherConditions', 施工情况: 'constructionPosition' },
    required: [
      'projectName',
      'responsibilities',
      'daytimeWeatherConditions',
      'daytimeWindPower',
      'daytimeWindDirection',
      'nightWeatherConditions',
      'nightWindPower',
      'nightWindDirection',
      ...temperatures,
      'constructionPosition',
      'constructionContent',
      'mainOperationUnit',
    ],
    changes: {
      projectName: { after: (log) => keepFreeProject(log, whileLoading('正在加载...', refusalOf(log))) },
    },
  },
})
