import { code, date, fixed, inUse } from '@/bill/kinds'
import { MISSING } from '@/util/prompt'
import { parameters } from '../equipment/device'
import { perDevice } from '../equipment/perDevice'
import { contractor, operators } from '../equipment/work'
import { lineOnPage } from '../lineOnPage'

/** The one reason for which no work was ordered. */
const WITHOUT_MISSION = '1'

export default perDevice({
  api: '/pmsafe/SeEquipmentEnableRequest',
  fields: {
    billDate: date('单据日期'),
    stopworkDate: fixed(date('停工日期')),
    applicationReasons: inUse(code('施工作业申请原因', 'application_reasons')),
    missionCode: '任务单编号',
    ...contractor,
    installDate: date('设备安装日期'),
    installCheckDate: date('安装验收日期'),
    checkConclusion: code('验收结论', 'insp_results'),
    testDate: date('检测日期'),
    testReportCode: '检测报告编号',
    registrationCode: '使用登记证编号',
    details: operators,
  },
  parameters,
  called: '申请',
  filters: ['applicationReasons'],
  records: { smartNames: ['billDate', 'createUser'], card: ['billDate', 'createUser'] },
  requiredOfAuthor: ['testDate', 'testReportCode', 'registrationCode'],
  incomplete: MISSING,
  form: {
    required: [
      'projectName',
      'applicationReasons',
      'constructionOgn',
      'constructionUser',
      'installDate',
      'installCheckDate',
      'checkConclusion',
      'details',
    ],
    rules: {
      applicationReasons: { message: '申请原因必须填写' },
      missionCode: {
        required: ({ applicationReasons }) => applicationReasons !== WITHOUT_MISSION,
        message: '任务单编号必须填写',
      },
      testDate: { message: '检验日期必须填写' },
    },
    lines: { details: { ...lineOnPage, add: true, required: ['workType', 'name', 'idcard', 'sex', 'workCode'] } },
  },
})
