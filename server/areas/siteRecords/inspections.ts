/*
 * Prepares inspections, rectification notices, reported problems, outside inspections and
 * inspection plans, and lets an inspection or one of its items be changed. For each table
 * `stories` splits lines of text into named columns, `sample` receives them as values, and
 * `refine` works out what depends on the single row, mostly dates counted from its creation. The
 * texts in `findings` serve two tables, and the two kinds of inspection share one sample and one
 * route definition.
 */
import dayjs from 'dayjs'
import type { Context } from '../../core/context'
import { dayOf, isCompleted } from '../../core/documents'
import { changed } from '../../core/entities'
import { Failure, pick, record, rowsOf, text, type Row } from '../../core/http'
import { daysAfter } from '../../core/store'
import { projectBase } from '../../services/masterData/index'
import { photo, stories } from './stories'

/** Kind of problem, level, item, what was found, what is demanded, what was done. */
const findings = `
  0|1|临边与洞口防护|五层楼板东侧临边栏杆缺失约 6 米|当日恢复两道栏杆并挂密目网|栏杆已恢复，加设挡脚板
  1|0|外脚手架|3 号楼外架两处连墙件被拆除|补齐连墙件，经验收后方可上人|连墙件已补齐并复验
  2|1|临时用电|钢筋棚二级箱漏电保护器失灵|立即停用，更换后试跳|已更换漏电保护器，试跳正常
  3|2|起重机械|1 号塔吊钢丝绳断丝超标|停止吊装，更换钢丝绳|钢丝绳已更换，检测合格
  4|0|消防管理|木工棚两具灭火器压力不足|更换灭火器，落实月检|已更换并挂月检卡`

/**
 * Fills the columns of a finding for items where nothing was found: result '0' and the rest blank.
 * It is spread last into such an item.
 */
const passed = {
  inspResults: '0',
  riskLevel: '',
  nonconformities: '',
  rectificationDate: '',
  rectificationPerson: '',
  rectificationRequirement: '',
  rectificationState: '',
  attachment: '',
}
/**
 * The first item tells of the same missing railing as the first line of `findings`, so a change of
 * wording belongs in both places.
 */
const items: Row[] = [
  {
    name: '临边与洞口防护',
    riskType: '高处作业',
    inspPoints: '栏杆高度、立杆间距、挡脚板',
    standard: '栏杆高 1.2 米，立杆间距不大于 2 米',
    score: '20',
    checkScore: '14',
    inspResults: '1',
    riskLevel: '1',
    nonconformities: '五层楼板东侧临边栏杆缺失约 6 米',
    rectificationRequirement: '当日恢复两道栏杆并挂密目网',
    rectificationState: '2',
    attachment: photo,
  },
  {
    name: '临时用电',
    riskType: '施工用电',
    inspPoints: '配电箱、漏电保护器、电缆敷设',
    standard: '三级配电、两级保护，一机一闸',
    score: '20',
    checkScore: '19',
    ...passed,
  },
  {
    name: '混凝土外观',
    riskType: '实体质量',
    inspPoints: '蜂窝、麻面、露筋',
    standard: '无严重缺陷，一般缺陷有处理记录',
    score: '15',
    checkScore: '15',
    ...passed,
  },
]

export function installInspections({ sample, refine, route, table }: Context): void {
  // The order matters, because the two `refine` calls below pick a path by its index.
  const inspections = ['/pmproject/PmProjectInspection', '/pmproject/PmEnterpriseInspection']
  sample(inspections, {
    by: ['安全专员', '质量专员', '安全员'],
    values: stories(
      'inspectionType inspectBasis inspectList inspectionExplain',
      `
      1|3|施工安全检查表|对在施楼栋的防护、用电和实体质量逐项检查
      2|2|季度综合评分表|按评分标准检查现场与内业资料，结果计入季度考核
      0|1|日常巡查记录表|随机抽查作业面，发现的问题当场交底`,
    ),
    lines: { details: items },
  })
  refine(inspections[0], ({ createTime }) => {
    const day = dayjs(text(createTime))
    // Months count from 0, so November is 10, 10 / 3 rounds down to 3, and the fourth character is
    // taken.
    return { assessmentYear: String(day.year()), assessmentQuarter: `第${'一二三四'[Math.floor(day.month() / 3)]}季度` }
  })
  refine(inspections[1], (_, i) => ({ taskName: ['冬期施工安全检查', '季度综合检查', '实体质量飞行检查'][i % 3] }))

  // An inspection's address also takes one of its items
  for (const api of inspections)
    route(`PUT ${api}`, ({ body }) => {
      const given = record(body)
      const isGiven = ({ id }: Row) => id === given.id
      // Looks for the inspection that has the given id or that holds an item with it. One search
      // thus covers both uses of the address.
      const stored = table(api).find((row) => isGiven(row) || rowsOf(row.details).some(isGiven))
      if (!stored) throw new Failure('数据不存在或已被删除')
      // For an item the whole `details` list is written anew. The given item replaces the old one
      // without merging, so the body must contain all its columns.
      const changes = isGiven(stored)
        ? given
        : { details: rowsOf(stored.details).map((item) => (isGiven(item) ? given : item)) }
      const saved = table(api).put(changed(stored, changes))
      // The caller gets back what he addressed, the inspection or the item, not the enclosing row.
      return isGiven(stored) ? saved : given
    })

  const notices = '/pmproject/PmRectificationNotice'
  // Names and columns match by position, so the unused first column needs a name too and is then
  // taken out. The problems below do the same with `item`.
  const { kind: _, ...noticed } = stories(
    'kind riskLevel inspName nonconformities rectificationRequirement rectificationExplain',
    findings,
  )
  sample(notices, { by: ['安全专员', '质量专员'], values: noticed })
  refine(notices, (notice, i) => {
    // Holds for notices at every stage: found on the notice's own day, to be put right by 18:00
    // three days after creation.
    const found = {
      inspDate: dayOf(notice),
      rectificationDate: `${daysAfter(notice.createTime, 3)} 18:00:00`,
      inspAttachment: photo,
      inspectUser: notice.createUser,
    }
    // Columns that are filled once somebody has taken up the notice. An open notice sets them to
    // null, which also clears the `rectificationExplain` that came with the sample.
    const later =
      'rectificationPerson rectificationPersonId distributeDate supplier supplierCreditCode executeUserName rectificationExplain completeDate rectificationAttachment reviewUser reviewConclusion reviewDate'
    const isRunning = notice.billStateId === '1'
    // Notices in editing or in approval stay open, and so do the first four whatever their state.
    // All but those in approval are set back to editing; for those in approval the spread of false
    // adds nothing.
    if (notice.billStateId === '0' || isRunning || i < 4)
      return {
        ...found,
        ...Object.fromEntries(later.split(' ').map((key) => [key, null])),
        rectificationState: '2',
        ...(!isRunning && { billStateId: '0', billState: '编辑中' }),
      }
    // The closed case keeps the dates in order: created on 1 March, the work is complete on 3
    // March and reviewed on 4 March, the day of the deadline.
    return {
      ...found,
      rectificationState: '3',
      distributeDate: dayOf(notice),
      completeDate: daysAfter(notice.createTime, 2),
      reviewDate: daysAfter(notice.createTime, 3),
      reviewConclusion: '1',
      reviewUser: notice.createUser,
    }
  })

  const problems = '/pmproject/PmTechnicalDisclosure'
  const { item: __, ...found } = stories(
    'constructionOgn problemLevel item problemDescription rectificationRequirement rectificationExplain',
    findings,
  )
  sample(problems, { by: ['安全员'], values: { ...found, scenePictures: [photo], rectificationState: ['0'] } })
  // Completion after one day lies within the three days allowed. Pictures of the result appear
  // just for completed documents.
  refine(problems, (problem) => ({
    rectificationDate: daysAfter(problem.createTime, 3),
    completeDate: daysAfter(problem.createTime, 1),
    rectificationPictures: isCompleted(problem) ? photo : '',
  }))

  const outside = '/pmproject/PmThirdPartyInspection'
  sample(outside, {
    by: ['项目总工', '安全员'],
    values: stories(
      'inspectOgn issuer rankOrNot ranking rectificationState problemDescription rectificationExplain',
      `
      江州市建设工程安全监督站|陆建平|0|3|0|卸料平台限载牌缺失，基坑临边堆载|补挂限载牌，坑边材料已清运
      江州市建设工程质量监督站|方雅静|0|5|3|同条件试块留置组数不足|补充回弹检测，完善试块台账
      滨江新区生态环境局|邱志明|1|不排名|0|裸土覆盖不全，车辆冲洗不到位|裸土全部覆盖，出入口设专人冲洗`,
    ),
  })
  // Put right on the fourth day, inside the limit of seven.
  refine(outside, (inspection) => ({
    rectificationTimeLimit: daysAfter(inspection.createTime, 7),
    rectificationDate: daysAfter(inspection.createTime, 4),
  }))

  const plans = '/pmproject/PmInspectionPlan'
  sample(plans, {
    lines: { userdetails: [{ businessType: '1' }, { businessType: '1' }] },
    by: ['安全专员', '质量专员'],
    values: stories(
      'inspectionType taskName inspectionExplain',
      `
      1|冬期施工安全检查|重点检查防火、防滑和临时用电
      2|季度综合检查|覆盖全部在施项目，结果计入季度考核
      0|实体质量飞行检查|不预先通知，现场实测实量`,
    ),
  })
  // The month is counted from 1 here, so January gives '1'. The projects are a window of three
  // that moves with i: row 5 starts at index 1 and takes the projects 1 to 3. A short project
  // table gives fewer.
  refine(plans, (plan, i) => ({
    inspectionMonth: String(dayjs(text(plan.createTime)).month() + 1),
    prodetails: table(projectBase)
      .rows.slice(i % 4, (i % 4) + 3)
      .map((project) => ({ projectName: project.projectAbbreviation, ...pick(project, ['projectCode']) })),
  }))
}
