/*
 * Fills the site's logs, meetings, rewards, appraisals, complaints and prize schemes with sample
 * content. Tables of cases become columns of values through stories and go to sample; functions
 * given to refine then set what depends on the single record, such as its project, its position or
 * its creation time. Meeting and reply dates are counted from the record itself, so they stay
 * consistent with it. One route adds a page of complaints narrowed to an organisation.
 */
import type { Context } from '../../core/context'
import { dayOf, isCompleted } from '../../core/documents'
import { pick, rowsOf, text, type Row } from '../../core/http'
import { page, selectRows } from '../../core/query'
import { daysAfter } from '../../core/store'
import { projectOf } from '../../services/masterData/index'
import { entryOf, photo, stories, weekOf } from './stories'

/**
 * Spread into both logs. stories pairs keys with cells by position, so daytimeTempRange becomes
 * 14/6, 12/5, 9/4; a cell added or dropped in one line shifts the later keys of that case.
 */
const weather = stories(
  'daytimeWeatherConditions daytimeWindPower daytimeTempRange nightWeatherConditions nightWindPower nightTempRange',
  `
  0|1|14/6|0|1|5/-1
  1|2|12/5|2|1|5/2
  3|2|9/4|3|2|4/0`,
)

/**
 * Serves as last week's work, next week's plan and, with its fields renamed, the details of the
 * supervision meeting. It holds no dates, because each use sets its own in refine.
 */
const tasks: Row[] = [
  { taskName: '五层梁板钢筋绑扎', jobContent: '完成 A、B 两区梁板钢筋及水电预埋' },
  { taskName: '地下室砌体', jobContent: '地下一层设备用房隔墙砌筑' },
  { taskName: '外架搭设', jobContent: '外架随主体升至六层并验收' },
]

export function installSupervision(context: Context): void {
  const { sample, refine, route, table } = context

  const [log, safetyLog] = ['/pmproject/PmConstructionLog', '/pmsafe/SeSafeLog']
  sample(log, {
    by: ['施工员'],
    values: {
      ...weather,
      mainOperationUnit: ['江州安泰建筑劳务有限公司', '江州恒信建筑劳务有限公司'],
      ...stories(
        'responsibilities constructionPosition constructionContent problemDescription disposalMeasures',
        `
        0|主楼五层梁板|绑扎梁板钢筋 32 吨，水电预埋同步进行|3 轴梁底保护层垫块不足|当班补齐，经质量员复查
        1|地下室底板 A 区|浇筑 C35 P8 混凝土 420 立方米，留置试块 6 组||
        0|3 号楼二层|室内砌筑隔墙 46 立方米|降雨，室外作业暂停|人员转入室内，材料覆盖`,
      ),
    },
  })
  sample(safetyLog, {
    values: {
      ...weather,
      ...stories(
        'daytimeRemarks nightRemarks productionRecord safetyWorkRecord',
        `
        正常施工|无夜间作业|五层梁板钢筋绑扎，在场 186 人|班前教育 6 个班组；巡查临边防护，整改 2 处
        正常施工|浇筑至 22 时|底板混凝土浇筑，两台泵车作业|旁站浇筑，检查泵管固定和夜间照明
        雨天停止高处作业|无夜间作业|室内砌体施工，在场 94 人|检查基坑排水和配电箱防雨`,
      ),
    },
  })
  // Only the ranges are kept
  for (const api of [log, safetyLog])
    refine(api, () => ({ dayMax: undefined, dayMin: undefined, nightMax: undefined, nightMin: undefined }))

  const [weekly, supervised] = ['/pmproject/PmMettingWeek', '/pmproject/PmMettingSupervise']
  const agenda = stories(
    'issue conclusion overviewLastWeek overviewThisWeek',
    `
    主体结构进度与劳动力安排|木工增加 20 人，周五前完成五层梁板|上周提出的 4 项问题已全部整改|五层模板支撑扫地杆不全
    冬期施工准备|保温材料本周进场，测温记录专人负责|配电箱接地已整改，资料待补|混凝土养护覆盖不及时
    机电与土建交叉作业协调|管线综合图下周二前会签|临边防护已恢复并复查|预留洞口位置与图纸不符 3 处`,
  )
  sample(weekly, {
    values: { issue: agenda.issue, conclusion: agenda.conclusion },
    lines: { pmCompletionWeekConditionList: tasks, pmConstructionTaskPlanNextWeekList: tasks },
  })
  sample(supervised, {
    values: agenda,
    lines: { details: tasks.map(({ taskName, jobContent }) => ({ projectName: taskName, remark: jobContent })) },
  })
  for (const api of [weekly, supervised])
    refine(api, (meeting) => ({
      constructionWeeks: weekOf(context, meeting),
      startDate: `${dayOf(meeting)} 08:00:00`,
      endDate: `${dayOf(meeting)} 09:30:00`,
      attendRange: table('/hr/person')
        .rows.slice(8, 13)
        .map(({ name }) => name)
        .join(','),
    }))
  refine(weekly, (meeting) => {
    // Gives a task five days from the offset: -7 runs from seven to two days before the meeting
    // was created, 1 from one to six days after it.
    const planned = (from: number) => ({
      scheduledStartTime: daysAfter(meeting.createTime, from),
      scheduledEndTime: daysAfter(meeting.createTime, from + 5),
    })
    // The first task is finished, at 100 and with an actual end one day before the meeting; the
    // later ones stand at 80 and keep that end empty. The dates follow the spread task so that
    // they win over its own fields.
    return {
      pmCompletionWeekConditionList: rowsOf(meeting.pmCompletionWeekConditionList).map((task, i) => ({
        ...task,
        ...planned(-7),
        attachment: photo,
        schedule: i ? '80' : '100',
        practicalStartTime: daysAfter(meeting.createTime, -7),
        practicalEndTime: i ? '' : daysAfter(meeting.createTime, -1),
      })),
      pmConstructionTaskPlanNextWeekList: rowsOf(meeting.pmConstructionTaskPlanNextWeekList).map((task) => ({
        ...task,
        ...planned(1),
      })),
    }
  })
  refine(supervised, (meeting) => ({
    details: rowsOf(meeting.details).map((task) => ({
      ...task,
      startDate: daysAfter(meeting.createTime, 1),
      endDate: daysAfter(meeting.createTime, 6),
    })),
    attendConmpanyRange: Object.values(pick(projectOf(context.table, meeting), ['owner', 'supervise', 'manage'])).join(
      ',',
    ),
  }))

  const rewards = '/pmproject/PmRewardPunishment'
  sample(rewards, {
    values: stories(
      'rewardCategory rewardType money reason',
      `
      1|1|2000|三名工人高处作业未系安全带
      2|0|10000|地下室结构提前五天封顶
      0|1|5000|二层剪力墙出现蜂窝，未报验即修补
      3|0|3000|作业面连续三个月工完场清`,
    ),
  })
  refine(rewards, (reward, i) => {
    const entry = entryOf(context, reward, i)
    // The project is looked up from the entry, not from the reward, because entryOf may fall back
    // to an entry of another site. Project, department and target are then all overwritten
    // together, so they agree with each other.
    const project = projectOf(context.table, entry)
    return {
      ...pick(entry, ['projectId', 'projectName', 'supplierManager']),
      ...pick(project, ['itemDate', 'manage']),
      target: entry.supplier,
      targetId: entry.supplierId,
      signDpt: project.projectDepartment,
    }
  })

  const appraisals = ['/pmproject/PmSpeedAppraise', '/pmsafe/PmSafeAppraise', '/pmquality/PmQualityAppraise']
  const events = [
    ['钢筋供货延误记录|2|1|另行组织货源，夜间加班赶工', '劳动力不足记录|0|2|约谈分包负责人，限期增加人员'],
    ['外架隐患停工记录|1|5|停工整改，全员重新交底', '塔吊故障记录|4|5|更换部件，检测合格后复工'],
    ['混凝土强度不足记录|2|1|委托检测，按设计意见加固', '屋面渗漏记录|1|5|返工防水层，重做蓄水试验'],
  ]
  // The index n ties an interface to its pair of events, so both arrays must keep the same order.
  // The pair is joined by a line break to make the two lines that stories expects.
  for (const [n, api] of appraisals.entries()) {
    sample(api, {
      amount: [8000, 120_000],
      values: {
        ...stories('eventName responsibleType influenceFactor takeSteps', events[n].join('\n')),
        ...stories(
          'projectInfluence influenceTime claim claimState noclaimReason',
          '0|5 天|0|1|无\n0|2 天|1|0|责任方已自行承担返工费用',
        ),
      },
    })
    // Only a case with claim '0' carries its loss over as the claimed money; the other case gets
    // '0', matching its reason for not claiming. The suppliers take turns by index, which needs at
    // least one registered.
    refine(api, (appraisal, i) => {
      const suppliers = table('/pmba/pmbasupplierreg').rows
      return {
        responsible: suppliers[i % suppliers.length].name,
        claimMoney: appraisal.claim === '0' ? appraisal.lossMoney : '0',
      }
    })
  }

  const complaints = '/pmproject/PmComplaintRegistration'
  sample(complaints, {
    values: stories(
      'complaintType receiveDepartment complaintContent description departmentOpinions rectificationSituation reply',
      `
      0|质量安全部|地下车库顶板两处渗水|渗水点位于后浇带，已安排注浆|三日内处理完毕并做闭水试验|注浆完成，闭水试验无渗漏|已现场确认，同意销项
      2|综合办公室|夜间浇筑噪声影响周边居民|底板连续浇筑，已办夜间施工许可|提前公告，加设隔音屏|隔音屏已安装，并走访居民|对处理结果满意
      1|工程管理部|样板间交付晚于约定日期|石材到货延误一周|增加班组，倒排工期|样板间已移交|已接收`,
    ),
  })
  refine(complaints, (complaint) => {
    // The fields that exist only once a complaint has been dealt with. An unfinished complaint
    // gets them all blanked, including the replies that sample was given; a completed one keeps
    // its texts and gets dates three and four days after its creation.
    const replies =
      'description departmentOpinions rectificationPerson rectificationDate replyDate reply rectificationProgramme rectificationSituation'
    return {
      ognName: projectOf(context.table, complaint).projectDepartment,
      ...(isCompleted(complaint)
        ? { rectificationDate: daysAfter(complaint.createTime, 3), replyDate: daysAfter(complaint.createTime, 4) }
        : Object.fromEntries(replies.split(' ').map((key) => [key, '']))),
    }
  })
  route(`GET ${complaints}/statistics/page`, ({ query }) => {
    // Matches by substring, so an id found anywhere in the department's full id counts, and an
    // empty text matches every complaint. The filter runs before paging, so the page is cut from
    // the organisation's own complaints.
    const isOwn = (complaint: Row) =>
      text(projectOf(context.table, complaint).projectDepartmentFullId).includes(text(query.orgId))
    return page(selectRows(table(complaints).rows.filter(isOwn), query), query)
  })

  sample('/pmproject/PmProjectExcellenceScheme', {
    values: stories(
      'prizeType level name schemeExplain',
      `
      0|1|江州市优质结构工程|样板引路，实测实量合格率不低于 95%
      1|2|省级安全文明标准化工地|定型化防护全覆盖，每月自评一次
      3|2|省级绿色施工示范工程|雨水回收，建筑垃圾再利用率不低于 50%`,
    ),
  })
}
