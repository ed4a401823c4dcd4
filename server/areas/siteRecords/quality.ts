/*
 * Supplies sample records for the quality documents: completion checks, accidents, maintenance,
 * control plans, hidden works, handovers and template checks. Texts come from `stories`, where
 * each name in the first string belongs to the part at the same position in a line. Where a record
 * must agree with other data, a `refine` step copies it from the project, from the record itself
 * or from the entry that `entryOf` finds.
 */
import type { Context } from '../../core/context'
import { dayOf } from '../../core/documents'
import { idOf } from '../../core/store'
import { projectBase, projectOf } from '../../services/masterData/index'
import { entryOf, stories } from './stories'

export function installQuality(context: Context): void {
  const { sample, refine, table } = context

  const completions = '/pmquality/PmProjectCompletionRegistration'
  sample(completions, {
    values: stories(
      'acceptanceCheckType contractSchedule actualSchedule acceptanceCheckContent acceptanceCheckResult acceptanceCheckOpinion',
      `
      0|540 天|528 天|主体结构实体质量与控制资料|实体检测合格，资料齐全|同意验收
      1|720 天|735 天|各分部工程观感与使用功能|提出整改事项 12 项，均不影响结构安全|整改完成后组织竣工验收`,
    ),
  })
  // Takes date and amount from the registration itself, so the actual amount equals the contract
  // amount.
  refine(completions, (registration) => ({
    acceptanceCheckDate: registration.billDate,
    actualAmount: registration.contractAmount,
  }))

  sample('/pmquality/PmQualityAccident', {
    values: stories(
      'accidentType accidentBriefing accidentMeasures accidentExplain',
      `
      0|三层两根框架柱混凝土强度低于设计值|暂停上部施工，委托钻芯检测|罐车等待过久，现场擅自加水
      0|地下室外墙出现贯通裂缝并渗水|注浆封闭，布点观测|拆模过早，养护不足
      1|悬挑阳台板拆模后下挠|回顶支撑，请设计单位出具加固方案|负弯矩钢筋被踩踏移位`,
    ),
  })

  const maintenance = '/pmquality/PmQualityMaintenanceRegister'
  // With a single column the values are given directly as a list under its name, without
  // `stories`.
  sample(maintenance, {
    values: {
      maintExplain: [
        '屋面女儿墙根部渗水，已重做附加层',
        '公共走道地砖空鼓，已更换 18 块',
        '外窗密封胶开裂，已重新打胶',
      ],
    },
  })
  refine(maintenance, (_, i) => {
    // Maintenance concerns finished buildings, so the project must be in state 4 and have an end
    // date.
    const finished = table(projectBase).rows.filter(({ state, endDate }) => state === '4' && endDate)
    // Goes round the finished projects: with three of them, row 4 gets the second. There must be
    // at least one, because i % 0 is NaN and taking columns from undefined throws.
    const { id, projectAbbreviation, state, owner, manage, endDate } = finished[i % finished.length]
    // Replaces the project's id, name and state together, so that they describe one and the same
    // project.
    return { projectId: id, projectName: projectAbbreviation, projectState: state, owner, company: manage, endDate }
  })

  sample('/pmquality/PmQualityControlplan', {
    values: stories(
      'potentialAccidentType planName planExplain',
      `
      2|高大模板质量预控方案|支架逐跨验收，浇筑时监测变形
      5|外墙保温防火预控方案|材料进场复验燃烧性能，防火隔离带随层施工`,
    ),
  })

  // Eleven names stand against eleven parts in each line. A part left out would shift those after
  // it into the wrong column, which is why "no change" is written as 无.
  sample('/pmquality/PmQualityHideProgram', {
    values: stories(
      'hideInspectName hideInspectPosition hideInspectBasis constructionNo designChange nationalStandard mainMaterials hideInspectContent inspectionOpinions inspectionConclusion handlingOpinions',
      `
      梁板钢筋|主楼五层|结构施工图|结施-18|无|《混凝土结构工程施工质量验收规范》GB 50204|HRB400E 钢筋|规格、间距、锚固长度与保护层厚度|符合设计和规范要求|合格|同意隐蔽
      底板防水|地下室 A 区|建筑施工图、防水方案|建施-05|变更-007|《地下防水工程质量验收规范》GB 50208|SBS 改性沥青卷材|搭接宽度、阴阳角附加层|两处搭接不足，已补贴|复查合格|同意浇筑保护层`,
    ),
  })

  const handovers = '/pmquality/PmQualityProcessesTransfer'
  sample(handovers, {
    values: stories(
      'transferPosition transferContent',
      `
      3 号楼二至五层|砌体完成，移交抹灰；控制线已复核
      地下一层泵房|设备基础完成，移交机电安装`,
    ),
  })
  // Both sides of the handover come from the record's project: its department hands over, the
  // organisation above accepts, and the supervising firm is the witness.
  refine(handovers, (handover) => {
    const { supervise, supervisePerson, projectDepartment, projectDepartmentId, ognName, ognId } = projectOf(
      context.table,
      handover,
    )
    return {
      transferDate: dayOf(handover),
      transferOgn: projectDepartment,
      transferOgnId: projectDepartmentId,
      transferUser: handover.createUser,
      acceptOgn: ognName,
      acceptOgnId: ognId,
      witnessOgn: supervise,
      witnessUser: supervisePerson,
    }
  })

  const checks = '/pmquality/PmQualityTemplateCheck'
  sample(checks, {
    values: {
      divisionalWorks: ['主体结构', '建筑装饰装修', '屋面'].map((name) => idOf(`division ${name}`)),
      ...stories(
        'templateType templateName acceptancePosition acceptanceSituation',
        `
        2|加气块隔墙样板|3 号楼二层|灰缝饱满，拉结筋到位，同意大面积施工
        3|内墙抹灰样板|3 号楼首层|平整度与垂直度合格，无空鼓
        4|屋面卷材样板|配套用房屋面|泛水高度和收头符合要求`,
      ),
    },
  })
  // Name and id of the contractor are taken from one entry, so they match.
  refine(checks, (check, i) => {
    const { supplier, supplierId } = entryOf(context, check, i)
    return { constructionOgn: supplier, constructionOgnId: supplierId }
  })
}
