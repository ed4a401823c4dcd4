import { defineBill } from '@/bill/define'
import { code, date, files, hidden, long, project, shown } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'
import { byDay, byNight, joinRanges, temperatures, withRanges } from '@/views/pmproject/siteRecords/temperatures'

const api = '/pmsafe/SeSafeLog'

export default defineBill({
  api,
  objOpt: {
    projectName: project('项目名称', { projectCode: 'projectCode' }, { entityExt: { state: [6, 7] } }),
    projectCode: shown('项目编号'),
    billDate: date('施工日期'),
    daytimeWeatherConditions: code('天气状况', 'weather_condition'),
    daytimeWindPower: code('风力', 'wind_power'),
    ...byDay('最高温度', '最低温度'),
    daytimeRemarks: '备注',
    nightWeatherConditions: code('天气状况', 'weather_condition'),
    nightWindPower: code('风力', 'wind_power'),
    ...byNight('最高温度', '最低温度'),
    nightRemarks: '备注',
    productionRecord: long('生产情况记录'),
    safetyWorkRecord: long('技术质量安全工作记录'),
    attachment: files('附件'),
    inspUser: hidden,
  },
  list: {
    pageSize: 20,
    smartNames: ['projectName', 'billDate', 'createUser', 'createTime'],
    filterTypes: filteredBy(
      'daytimeWeatherConditions',
      'daytimeWindPower',
      'nightWeatherConditions',
      'nightWindPower',
      'billStateId',
    ),
    card: ['projectName', ['createTime', 'createUser']],
    tags: ['billDate'],
    add: true,
  },
  form: {
    datedLate: true,
    ...withRanges(api),
    returned: true,
    remove: 'delObj',
    start: (record, { post }) => {
      record.inspUser = post.user
      joinRanges(record)
    },
    sections: { 白天: 'daytimeWeatherConditions', 夜间: 'nightWeatherConditions', 工作记录: 'productionRecord' },
    required: [
      'projectName',
      'daytimeWeatherConditions',
      'daytimeWindPower',
      'daytimeRemarks',
      'nightWeatherConditions',
      'nightWindPower',
      'nightRemarks',
      ...temperatures,
      'productionRecord',
      'safetyWorkRecord',
    ],
    rules: {
      daytimeWeatherConditions: { message: '白天天气状况不能为空' },
      daytimeWindPower: { message: '白天风力不能为空' },
      dayMax: { message: '白天最高温度不能为空' },
      dayMin: { message: '白天最低温度不能为空' },
      daytimeRemarks: { message: '白天备注不能为空' },
      nightWeatherConditions: { message: '夜间天气状况不能为空' },
      nightWindPower: { message: '夜间风力不能为空' },
      nightMax: { message: '夜间最高温度不能为空' },
      nightMin: { message: '夜间最低温度不能为空' },
    },
  },
})
