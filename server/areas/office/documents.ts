/*
 * Fills in official documents, bulletins, receptions and powers of attorney, and serves the
 * reference words for numbering. Each kind takes its wording from a constant table by the record's
 * index, while dates and mostly the people come from the record through staffOf. Sent and received
 * documents find their type id by name, so the type names in the tables must match the dictionary
 * entries. Where lacking or whenDone is spread, it comes after the fields it may replace.
 */
import type { Context } from '../../core/context'
import { text } from '../../core/http'
import { page } from '../../core/query'
import { idOf } from '../../core/store'
import { labelOf } from '../../services/dictionaries/data'
import { CLERK, FIRM, lacking, staffOf, turn, whenDone } from './staff'

const references = ['云岳', '云岳办', '云岳工', '云岳财']
/** Type, title, key words. */
const sent = [
  ['通知', '关于做好冬季施工安全生产工作的通知', '冬季施工 安全'],
  ['请示', '关于滨江三院迁建工程调整工期的请示', '工期 调整'],
  ['报告', '关于第三季度质量安全检查情况的报告', '质量 检查'],
  ['函', '关于商请支付工程进度款的函', '进度款'],
]
/** The same, and who sent it. */
const received = [
  ['通知', '关于开展建筑工地扬尘专项整治的通知', '扬尘 整治', '江州市住房和城乡建设局'],
  ['函', '关于协调滨江路夜间施工的函', '夜间施工', '滨江新区城市管理局'],
  ['通知', '关于做好农民工工资支付工作的通知', '工资支付', '江州市人力资源和社会保障局'],
]
/** Type, title, key words, text. */
const bulletins = [
  [
    '0',
    '关于节假日值班安排的通知',
    '值班 放假',
    '各部门、各项目部请于本周五前将值班表报综合办公室，值班期间保持电话畅通。',
  ],
  ['2', '印章管理办法（修订）发布', '印章 制度', '修订后的办法自发布之日起施行，外借印章须两人同行。'],
  ['3', '滨江三院项目获评市安全文明标准化工地', '创优 安全', '望各项目部对标学习，持续提升现场管理水平。'],
]
/** Nature, who comes, from where, why. */
const visits = [
  ['0', '基建处王处长等 4 人', '江州市第三人民医院', '查看主体结构进度，商定装修样板间方案'],
  ['1', '检查组 3 人', '江州市建设工程质量安全监督站', '季度质量安全监督检查'],
  ['2', '销售总监等 2 人', '江州鑫源钢铁贸易有限公司', '洽谈明年钢材集中采购'],
  ['3', '观摩团 12 人', '江州市建筑业协会', '观摩智慧工地建设'],
]
const powers = [
  ['江州市公共资源交易中心', '参加开标会议，签署投标澄清文件'],
  ['江州市政务服务中心', '办理施工许可证的申领手续'],
  ['江州市城建档案馆', '办理竣工档案移交'],
]

/** Official documents, bulletins, receptions and powers of attorney. */
export function installDocuments(context: Context): void {
  const { route, table, sample, refine } = context
  const staff = staffOf(context)
  // Looks the type up when a record is refined, not when the routes are installed. The name alone
  // is not enough, as other kinds of entries share the table; an unknown name gives undefined.
  const typeOf = (name: string) =>
    table('/admin/basedatainfodetail').find((row) => row.businessType === 'OA_REFERENCE' && row.name === name)?.id
  // A function, so that each document gets a list of its own rather than sharing one array.
  const readers = () => ['liguodong', 'zhaoyiming', 'macheng'].map(staff.addressee)

  for (const api of ['/oa/OaDocumentSend', '/oa/OaDocumentReceive', '/oa/OaElectronicBulletin'])
    sample(api, { by: ['综合办公室'] })

  // Every department numbers every type with the same words
  route('GET /oa/oadictreference/page', ({ query }) => {
    const { deptId, mainId, tableType, businessType } = query
    // Repeats the query's values on each row. Of these only deptId and mainId enter the id, so one
    // word has a different id for each department and type.
    const of = { deptId, mainId, tableType, businessType }
    return page(
      references.map((name) => ({ id: idOf(`reference ${name} ${text(deptId)} ${text(mainId)}`), name, ...of })),
      query,
    )
  })

  refine('/oa/OaDocumentSend', (record, i) => {
    const [type, title, keywords] = turn(sent, i)
    const { dptId, dpt, userId, user } = staff.authorOf(record)
    // The number counts down from 60, so i = 3 gives 57. Only a 通知 goes to the departments and
    // project teams; the other types are addressed to the hospital.
    return {
      documentTye: typeOf(type),
      reference: turn(references, i),
      no: String(60 - i),
      title,
      keywords,
      level: '1',
      drafterPersonId: userId,
      drafterPerson: user,
      drafterDate: record.billDate,
      deptId: dptId,
      dept: dpt,
      toMain: type === '通知' ? '各部门、各项目部' : '江州市第三人民医院',
      toCopy: '综合办公室',
      toSubmit: '公司领导',
      oaDocumentRangeList: readers(),
      ...whenDone(record, { signPerson: '陈志远', proofread: user, supervised: staff.named(CLERK).user, number: '12' }),
    }
  })
  refine('/oa/OaDocumentReceive', (record, i) => {
    // Here dept is the outside sender from the table, not the department of a staff member as in
    // sent documents.
    const [type, title, keywords, dept] = turn(received, i)
    // The person in charge is picked by index rather than taken from the record's author.
    const { userId, user } = staff.named(turn(['zhaoyiming', 'liguodong', 'fengyaqin'], i))
    // The code joins the year of billDate with a number falling from 90: i = 2 gives 88.
    return {
      path: turn(['政务平台', '邮寄', '专人送达'], i),
      documentTye: typeOf(type),
      receiveCode: `收〔${text(record.billDate).slice(0, 4)}〕${90 - i}号`,
      title,
      keywords,
      dept,
      level: '0',
      contractorId: userId,
      contractorName: user,
      opinion: '请承办人牵头落实，各项目部配合，按期反馈',
    }
  })
  refine('/oa/OaElectronicBulletin', (record, i) => {
    const [type, title, keyWord, words] = turn(bulletins, i)
    const { dptId, dpt, userId, user } = staff.authorOf(record)
    // The text is wrapped in a paragraph because content holds markup, and picture holds an id
    // computed from the file name, not the name itself. The release time handed to whenDone is the
    // record's creation time.
    return {
      type,
      title,
      keyWord,
      content: `<p>${words}</p>`,
      picture: idOf('file 施工现场照片.png'),
      userId,
      userName: user,
      deptId: dptId,
      deptName: dpt,
      oaElectronicBulletinEntry: readers(),
      ...whenDone(record, { releaseTime: record.createTime }),
    }
  })
  refine('/oa/OaOfficialReceptions', (record, i) => {
    const [natureId, otherPerson, otherCompany, resaon] = turn(visits, i)
    const { dptId, dptFullName, userId, user } = staff.authorOf(record)
    // Only the day of the record's startDate is kept; the visit then runs from 09:00 to 13:30 on
    // that day.
    const date = text(record.startDate).slice(0, 10)
    // The cost follows i % 4, in step with the four visits, so a kind of visit keeps its sum:
    // 600.00 for the first, 1500.00 for the fourth. The nature's label is looked up from its id,
    // so the two agree.
    return {
      applyPersonId: userId,
      applyPerson: user,
      ...lacking(record, i, 'applyPerson'),
      applyDeptId: dptId,
      applyDept: dptFullName,
      natureId,
      nature: labelOf('oa_nature_visitor', natureId),
      otherPerson,
      otherCompany,
      resaon,
      startDate: `${date} 09:00:00`,
      endDate: `${date} 13:30:00`,
      ourPerson: `${user}、${staff.named(CLERK).user}`,
      money: `${600 + (i % 4) * 300}.00`,
      requestsSpecially: '准备安全帽和反光背心，在职工食堂用工作餐',
    }
  })
  refine('/oa/OaGeneralPowerOfAttorney', (record, i) => {
    const [receiveUnit, subjectMatter] = turn(powers, i)
    const { ognId, ognFullName } = staff.authorOf(record)
    // An empty full name counts as missing here and gives way to the firm's name, while the unit's
    // id stays that of the author.
    return { receiveUnit, subjectMatter, issueUnitId: ognId, issueUnit: ognFullName || FIRM }
  })
}
