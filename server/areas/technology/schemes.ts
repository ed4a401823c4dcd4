/*
 * Makes plans of construction schemes and the records that follow from them: adjustments, checks,
 * reviews, disclosures and acceptances. Plans come first, and the later records take project and
 * scheme from completed plans only. `overLines` makes records about a whole plan with all its
 * lines, `overOne` makes records about a single line. The ledger at the end joins them again by
 * project and plan name.
 */
import type { Context } from '../../core/context'
import { isCompleted } from '../../core/documents'
import { pick, rowsOf, text, type Row } from '../../core/http'
import { daysAfter, idOf } from '../../core/store'
import { projectOf } from '../../services/masterData/index'
import { attached } from '../../services/samples/values'

const base = (entity: string) => `/pmtechnology/Technology${entity}`
const plans = base('ProgramePlan')

/**
 * Later steps find a scheme by its `planName`, so these names must stay unique.
 */
const schemes = [
  ['深基坑支护及降水专项施工方案', '专项施工方案', '2', '地基与基础', '基坑东侧支护段'],
  ['高大模板支撑体系专项施工方案', '专项施工方案', '2', '主体结构', '首层大厅'],
  ['塔式起重机安装拆卸方案', '安全专项方案', '1', '主体结构', '1 号塔吊'],
  ['大体积混凝土浇筑方案', '分项施工方案', '0', '地基与基础', '地下室底板'],
  ['悬挑脚手架搭设方案', '安全专项方案', '1', '主体结构', '五层以上外立面'],
  ['屋面防水及保温施工方案', '分项施工方案', '0', '屋面', '主楼屋面'],
  ['施工现场临时用电方案', '安全专项方案', '0', '建筑电气', '总配电房'],
].map(([planName, programsName, planLevel, division, applicationSite]) => ({
  planName,
  programsName,
  planLevel,
  majorType: idOf(`division ${division}`),
  applicationSite,
}))

const ofProject = ['projectId', 'projectName', 'parentProjectId']
const ofScheme = ['planName', 'programsName', 'planLevel']

/** Whatever follows a plan is about a scheme that a completed plan names. */
export function installSchemes({ sample, refine, seed, table }: Context): void {
  // Reads the table at each call, so it sees the rows as they stand when a refinement or seed
  // runs.
  const completed = (entity: string) => table(entity).rows.filter(isCompleted)
  // Wraps round at the end of the list: with 7 items, position 9 gives the third. An empty list
  // gives undefined.
  const nth = <T>(all: T[], i: number): T => all[i % all.length]
  // One flat list of the lines of all completed plans. The project fields and creation time are
  // picked after the line's own fields, so the plan's values win.
  const planned = (): Row[] =>
    completed(plans).flatMap((plan) =>
      rowsOf(plan.details).map((line) => ({ ...line, ...pick(plan, [...ofProject, 'createTime']) })),
    )

  // The application site is taken out of the plan lines here, and the checks further down look it
  // up again by plan name.
  sample(plans, {
    oncePerProject: true,
    values: { planExplain: ['依据施工组织设计和总进度计划编制，危大工程方案须在施工前完成审批。'] },
    lines: {
      details: schemes.map(({ applicationSite: _site, ...scheme }, i) => ({
        ...scheme,
        responsibleUser: i % 2 ? '段誉成' : '曹文博',
        remarks: '',
      })),
    },
  })

  // Record `i` is about completed plan `i`, starting over when the plans run out. `change` is
  // spread last, so it can add to or replace the fields copied from the line.
  const overLines = (entity: string, values: Record<string, string[]>, change: (line: Row) => Row) => {
    sample(base(entity), { values })
    refine(base(entity), (_, i) => {
      const plan = nth(completed(plans), i)
      const details = rowsOf(plan.details).map((line) => ({
        ...pick(line, [...ofScheme, 'majorType']),
        ...change(line),
      }))
      return { ...pick(plan, ofProject), details }
    })
  }
  // The adjusted end is 14 days after the planned one, which is kept beside it for comparison.
  overLines(
    'ProgramePlanAdjust',
    { adjustReason: ['设计变更，结构施工顺延。', '连续降雨影响土方开挖。', '专家论证时间推迟。'] },
    (line) => ({
      ...pick(line, ['responsibleUser', 'endDate', 'remarks']),
      adjustEndDate: daysAfter(line.endDate, 14),
      examinedState: '编制中',
    }),
  )
  // The disclosure is dated 20 days before the line's planned end.
  overLines(
    'ApplicationCheck',
    { applicationDescription: ['现场按批准的方案施工，抽查部位符合要求。', '个别节点与方案不符，已要求当日整改。'] },
    ({ planName, endDate }) => ({
      disclosureDate: daysAfter(endDate, -20),
      applicationSite: schemes.find((scheme) => scheme.planName === planName)?.applicationSite,
      attachment: idOf('file 施工现场照片.png'),
    }),
  )

  // Here `i` counts single scheme lines and not plans, so neighbouring records can belong to the
  // same plan.
  const overOne = (entity: string, values: Record<string, string[]>, more: (scheme: Row) => Row) => {
    sample(base(entity), { values })
    refine(base(entity), (_, i) => {
      const scheme = nth(planned(), i)
      return { ...pick(scheme, [...ofProject, ...ofScheme]), ...more(scheme) }
    })
  }
  overOne(
    'SchemeReview',
    {
      evaluate: ['优良', '合格'],
      planExplain: ['按年度方案计划编制。'],
      programsExplain: ['含计算书、施工工艺、监测要求和应急预案。'],
    },
    ({ endDate, responsibleUser }) => ({ endDate, producer: responsibleUser }),
  )
  overOne(
    'SchemeDisclosure',
    {
      attendUnits: ['项目工程部、安全部、劳务班组', '项目技术部、监理单位、专业分包'],
      disclosureContent: ['施工顺序、质量控制要点、验收标准及安全注意事项。'],
    },
    ({ responsibleUser }) => ({ disclosure: responsibleUser }),
  )
  overOne(
    'SchemeAcceptance',
    { schemeDescription: ['已按方案实施完毕，实测数据满足设计和规范要求。'] },
    ({ endDate }) => ({ endDate }),
  )
  // The work ends two days before its acceptance. The ledger shows this date as `actualDate`.
  refine(base('SchemeAcceptance'), ({ acceptanceDate }) => ({ actualEndDate: daysAfter(acceptanceDate, -2) }))

  seed(base('ProgrameAccount'), () =>
    planned().map((scheme) => {
      // Plan names repeat from project to project, so both project and name must match. The first
      // completed record wins.
      const about = (entity: string) =>
        completed(base(entity)).find((one) => one.projectId === scheme.projectId && one.planName === scheme.planName)
      const acceptance = about('SchemeAcceptance')
      // The line's fields are spread first, and a derived id then replaces its own. Steps that
      // have no completed record yet leave their dates empty.
      return {
        ...scheme,
        id: idOf(`ledger ${text(scheme.id)}`),
        billStateId: '4',
        createUser: scheme.responsibleUser,
        projectState: projectOf(table, scheme).state,
        disclosureDate: about('SchemeDisclosure')?.disclosureDate ?? '',
        actualDate: acceptance?.actualEndDate ?? '',
        acceptanceDate: acceptance?.acceptanceDate ?? '',
        attachment: attached(text(scheme.id)),
      }
    }),
  )
}
