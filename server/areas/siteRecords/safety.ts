/*
 * Supplies the safety documents: risks, plans, schemes, briefings, work permits and awards. Hazard
 * identifications are the source for two of them, as their `details` become rows of the risk table
 * and the content of implementation plans. The other tables get sample texts, which `refine` steps
 * complete with the contractor, dates around the creation time or data of the project. Four tables
 * are refined a second time at the end to add the construction week.
 */
import type { Context } from '../../core/context'
import { isCompleted } from '../../core/documents'
import { rowsOf, text, type Row } from '../../core/http'
import { daysAfter, idOf } from '../../core/store'
import { projectOf } from '../../services/masterData/index'
import { entryOf, stories, weekOf } from './stories'

/**
 * The names are also the source of the ids, in the register and in the registrations, so both must
 * go on using this one list.
 */
const awards = ['市级安全文明标准化工地', '省级安全文明标准化工地', '建设工程安全生产标准化学习交流项目']

export function installSafety(context: Context): void {
  const { sample, refine, seed, table } = context
  // A function, so the rows are read at the moment of use and not when the area is installed.
  const identified = () => table('/pmsafe/SeHazardIdentification').rows

  // Makes one row per hazard, so a completed identification with two hazards gives two. The
  // columns of the identification stand after the spread and win over equal names in the hazard,
  // which keeps its other columns.
  seed('/pmsafe/SeHazardRisk', () =>
    identified()
      .filter(isCompleted)
      .flatMap(({ details, billStateId, billDate, projectId, projectName, province, createUser, createTime }) =>
        rowsOf(details).map((hazard) => ({
          ...hazard,
          billStateId,
          billDate,
          projectId,
          projectName,
          province,
          createUser,
          createTime,
        })),
      ),
  )

  refine('/pmsafe/SeRiskProjectImplementationPlan', (plan, i) => {
    const project = projectOf(context.table, plan)
    // Plans take hazards from identifications of risk type 1 and go round them by i. At least one
    // must exist, or the lookup gives undefined and reading `details` throws.
    const hazards = identified().filter(({ riskType }) => riskType === '1')
    // At i = 1, 4, 7 the scale is written out in units of ten thousand: 46800 gives 4.68, rounded
    // to 4.7万平方米. The other plans carry the project's floorage as it is. The work on each hazard
    // takes 30 days and starts 10 days after the one before: the first runs from day 5 to 35, the
    // second from day 15 to 45. The ids contain the plan's id, so plans that share an
    // identification do not share line ids.
    return {
      projectScale: i % 3 === 1 ? `${(Number(project.floorage) / 10_000).toFixed(1)}万平方米` : project.floorage,
      projectType: project.projectTypeId,
      structureType: project.structureTypeId,
      scheduledCommencementDate: project.planStartDate,
      plannedCompletionDate: project.planEndDate,
      details: rowsOf(hazards[i % hazards.length].details).map(
        ({ riskType, riskElementType, riskDescribe, riskLevel, areaPlace, inspPoints }, n) => ({
          id: idOf(`planned hazard ${plan.id} ${n}`),
          riskType,
          riskElementType,
          riskDescribe,
          riskLevel,
          planStartDateConstruction: daysAfter(plan.createTime, 5 + n * 10),
          scheduleCompletionDatesForConstruction: daysAfter(plan.createTime, 35 + n * 10),
          jobSite: areaPlace,
          jobContent: inspPoints,
        }),
      ),
    }
  })

  sample('/pmsafe/SeRiskScheme', {
    by: ['项目总工'],
    values: stories(
      'schemeName schemeType riskHazard schemeDescribe',
      `
      深基坑支护专项施工方案|0|基坑坍塌|开挖深度 9.6 米，灌注桩加两道内支撑，已通过专家论证
      高支模专项施工方案|1|支撑体系失稳|门厅支模高度 11.4 米，采用盘扣式支架
      塔式起重机安拆方案|3|起重伤害|QTZ80 两台，由专业单位安拆`,
    ),
  })
  const disclosures = '/pmsafe/SeDangerSchemeDisclosure'
  sample(disclosures, {
    values: stories(
      'schemeName operationPosition constructionRequirement targetDescription safetyDisclosure',
      `
      深基坑支护专项施工方案|基坑北侧|分层开挖，先撑后挖，严禁超挖|北侧邻近市政管线，每日监测两次|土方班组、支护班组
      高支模专项施工方案|门厅上空|立杆间距 0.9 米，验收合格后浇筑|浇筑时架体下方严禁站人|架子班、木工班`,
    ),
  })
  const briefings = '/pmsafe/SeTechnicalDisclosure'
  sample(briefings, {
    values: stories(
      'disclosedUser workPosition branchEngineering subitemEngineering discloseContent additionalContent',
      `
      钢筋班全体|主楼五层|主体结构|1|绑扎高处钢筋须搭设操作平台，不得攀爬骨架|雨后先检查脚手板
      架子班全体|3 号楼外架|主体结构|3|持证上岗，系挂安全带，连墙件随架体同步设置|六级以上大风停止作业
      值班电工|总配电房|建筑电气|4|停电检修须挂牌上锁，两人同行|潮湿部位使用安全电压`,
    ),
  })
  // Both kinds of briefing name the contractor from the record's entry.
  for (const api of [disclosures, briefings])
    refine(api, (row, i) => ({ constructionOgn: entryOf(context, row, i).supplier }))

  const [hotwork, dangerous] = ['/pmsafe/SeHotworkOperation', '/pmsafe/SeDangerousOperation']
  sample(hotwork, {
    values: stories(
      'teamName hotworkPosition hotworkType hotworkCharacteristic safetyMeasures hotworkMonitor operatorsNum',
      `
      钢结构班|屋面钢梁|0|2|接火斗 2 个，灭火器 4 具，下方设警戒区|吴长根|赵铁军、孙大勇
      机电安装班|地下一层泵房|1|0|清理可燃物，灭火器 2 具，气瓶间距 5 米以上|钱有福|王海`,
    ),
  })
  sample(dangerous, {
    values: stories(
      'teamName operationPosition operationContent operationSituation safetyMeasures education operatorsNum',
      `
      架子班|3 号楼外架|拆除十二层以上悬挑架|下方封闭，设警戒线|专人监护，全员系挂安全带|0|8
      防水班|消防水池|池内涂刷防水涂料|机械通风，入口设监护人|先通风、再检测、后作业|0|3`,
    ),
  })
  // Either permit is for the day after its creation and ends one day later.
  for (const api of [hotwork, dangerous])
    refine(api, (permit, i) => ({
      applicationOgn: entryOf(context, permit, i).supplier,
      expectStartDate: daysAfter(permit.createTime, 1),
      expectEndDate: daysAfter(permit.createTime, 2),
    }))

  seed(
    '/pmsafe/sedictawards',
    awards.map((name) => ({ id: idOf(`award ${name}`), name, state: 1 })),
  )
  const won = '/pmsafe/SeAwardRegistration'
  // The same text as in the register gives the same id, and that is the link between registration
  // and award. The levels run parallel to the names.
  sample(won, { values: { awardName: awards.map((name) => idOf(`award ${name}`)), prizeLevel: ['1', '2', '3'] } })
  // Year and issue date both follow `awardDate`, so they cannot disagree.
  refine(won, (award, i): Row => ({
    // One names an award that the register no longer has
    ...(i === 5 && { awardName: 'A17' }),
    projectState: projectOf(context.table, award).state,
    awardYear: text(award.awardDate).slice(0, 4),
    issueDate: award.awardDate,
  }))

  // These four have been refined above with their own columns; this pass returns just the week and
  // leaves the earlier steps as they are.
  for (const api of [briefings, hotwork, dangerous, won])
    refine(api, (row) => ({ constructionWeeks: weekOf(context, row) }))
}
