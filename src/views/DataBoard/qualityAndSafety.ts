/*
 * Builds the boards for quality and safety, which share their code and differ by the subject
 * record handed in: its wording, its tiles and the dataBoardType it puts into queries. The
 * enterprise card and firmBoard cut their panes and sections out of one answer per subject, while
 * siteBoard asks for the figures of a project one by one. A board is a function that receives ask,
 * makes its feeds with it and returns the sections in display order.
 */
import {
  kanbanProjectQualitySafeApi as api,
  kanbanQualityAndSafeApi,
  type NameValue,
  type QualityOrSafe,
} from '@/api/mdb/kanban'
import { pane, type Ask, type Board, type Feed, type Section } from '@/components/board/board'
import { equipmentPie, riskPie } from '@/components/chart/shares'
import { chartCard, datastatistical, maporbar, problem, problemecartsBox, strip } from './sections'
import { dangerousWorks, rectification, tiles } from './tiles'

export const quality = {
  dataBoardType: '0',
  risks: '质量在施风险统计',
  rectified: '质量整改统计（最近3个月）',
  tiles: rectification('问题总数', '重大问题'),
  frequent: '多发问题排名',
  monthly: '质量问题统计',
  legendName: ['未整改问题数量', '新增问题数量'],
}
/**
 * safety has to match this shape, so a field added to quality must be added there too.
 */
type Subject = typeof quality

export const safety: Subject = {
  dataBoardType: '1',
  risks: '安全在施风险统计',
  rectified: '安全整改统计（最近3个月）',
  tiles: rectification('隐患总数', '重大隐患'),
  frequent: '多发隐患排名',
  monthly: '安全隐患统计',
  legendName: ['未整改隐患数量', '新增隐患数量'],
}

const askFirm = (ask: Ask, { dataBoardType }: Subject): Feed<QualityOrSafe> =>
  ask(() => kanbanQualityAndSafeApi.fetchList({ dataBoardType }))
const risks = (feed: Feed<NameValue[]>) => chartCard('在施风险统计', feed, riskPie)
const dangerous = (feed: Feed<NameValue[]>) => datastatistical('在施危大工程统计', feed, dangerousWorks)

/** Both subjects in one card, for the enterprise board. */
export const enterStatistical = (ask: Ask): Section => ({
  panes: [quality, safety].map((subject) =>
    pane(
      askFirm(ask, subject),
      (answer) => [
        { chart: riskPie(answer?.atRiskStatistics ?? []) },
        { heading: subject.rectified },
        { tiles: subject.tiles(answer?.rectificationStatistics) },
        { rankings: { 多发问题排名: answer?.problemRank ?? [], 问题多发项目: answer?.projectRank ?? [] } },
      ],
      subject.risks,
    ),
  ),
})

/**
 * The keys are the fields read from the record, and their order is the order of the tiles.
 */
const states = tiles({
  inProjectNum: ['在建', 'color_b'],
  shutdownProjectNum: ['停工', 'color_r'],
  acceptedProjectNum: ['验收', 'color_p'],
  completedProjectNum: ['完工', 'color_g'],
})
const application = tiles({
  useNum: ['使用项目数', 'color_p'],
  notUseNum: ['未使用项目数', 'color_r'],
  rate: ['使用项目数', 'color_g'],
})

export const firmBoard =
  (subject: Subject): Board =>
  (ask) => {
    const answer = askFirm(ask, subject)
    // Cuts one field out of the shared answer. A null field becomes undefined, because the default
    // parameters in the sections cover undefined but not null.
    const part = <K extends keyof QualityOrSafe>(key: K) =>
      answer.map<NonNullable<QualityOrSafe[K]>>((whole) => whole[key] ?? undefined)
    return [
      strip(part('projectNum'), states),
      maporbar({ 项目数量: part('projectMap') }),
      datastatistical('项目应用统计（最近3个月）', part('projectApplicationStatistics'), application),
      ...(subject === safety ? [dangerous(part('atBigProject'))] : []),
      risks(part('atRiskStatistics')),
      datastatistical(subject.rectified, part('rectificationStatistics'), subject.tiles),
      problem({ [subject.frequent]: part('problemRank'), 问题多发项目: part('projectRank') }),
    ]
  }

const units = tiles({
  intoNum: ['进场单位数量（个）', 'color_b'],
  exitNum: ['退场单位数量（个）', 'color_p'],
  atNum: ['在场单位数量（个）', 'color_g'],
})
const machines = tiles({ count: ['大型设备数量（个）', 'color_o'] })

export const siteBoard =
  (subject: Subject): Board =>
  (ask) => {
    // Compared by identity, so a copy of safety would be treated as quality and lose the safety
    // sections.
    const isSafety = subject === safety
    const query = (projectId: string) => ({ projectId, dataBoardType: subject.dataBoardType })
    // Adds the subject's code to the project id that ask supplies. The api methods are handed over
    // detached from their object, so they must not rely on "this".
    const of = <T>(call: (params: ReturnType<typeof query>) => Promise<T>) => ask((id) => call(query(id)))

    const suppliers = of(api.getSupplierNum)
    // For quality this is false and nothing is asked. The bare count is wrapped in a record
    // because tiles read their figures by field name.
    const large = isSafety && ask((projectId) => api.getEquipmentNum({ projectId })).map((count) => ({ count }))
    const works =
      isSafety &&
      ask<NameValue[]>(async (id, before = []) => {
        // New rows replace the earlier ones by position, and earlier rows beyond them stay. With
        // two rows before and one now, the result is the new first and the old second; an empty
        // answer keeps both. The tiles read rows 0 and 1, so the positions matter.
        const now = (await api.getAtBigProject(query(id))) ?? []
        return [...now, ...before.slice(now.length)]
      })
    const risk = of(api.getAtRiskStatistics)
    const rectified = of(api.getRectificationStatistics)
    const equipment = isSafety && of(api.getAtEquipment)
    const months = of(api.getHiddenNumChart)
    const ranks = of(api.getProblemRank)

    const head = large
      ? {
          panes: [
            {
              feeds: [suppliers, large],
              // Reads both feeds into one strip; whichever has no value shows its starting tiles.
              blocks: () => [{ tiles: [...units(suppliers.value()), ...machines(large.value())] }],
            },
          ],
        }
      : strip(suppliers, units)
    // Sections that quality does not have are false here and are filtered out at the end.
    return [
      head,
      works && dangerous(works),
      risks(risk),
      datastatistical(subject.rectified, rectified, subject.tiles),
      equipment && chartCard('在场施工设备占比', equipment, equipmentPie),
      problemecartsBox(subject.monthly, months, subject.legendName),
      problem({
        多发问题排名: ranks.map(({ problemRank }) => problemRank),
        问题多发单位: ranks.map(({ unitRank }) => unitRank),
      }),
    ].filter((section) => section !== false)
  }
