/*
 * Builds five registers of technical achievements and an index that counts their completed records
 * per project. The `registers` table drives everything: it supplies the sample values, the name of
 * the unit fields and the index lines. `refine` writes the project department's path on each
 * record, and the index later counts by that same path. The figures are worked out at each page
 * request and are not stored with the index rows.
 */
import type { Context } from '../../core/context'
import { text, type Row } from '../../core/http'
import { page, selectRows } from '../../core/query'
import { day } from '../../core/store'
import { dictionaries } from '../../services/dictionaries/data'
import { projectBase } from '../../services/masterData/index'

const base = (entity: string) => `/pmtechnology/Technology${entity}`
const index = base('ProjectIndex')

const topics = [
  '深基坑自动化监测',
  '装配式叠合板快速安装',
  '大跨度钢桁架整体提升',
  '建筑垃圾现场再生利用',
  '机电管线预制装配',
]
/**
 * Makes one value per topic in the order of `topics`, so equal positions in two such lists speak
 * of the same topic.
 */
const named = (name: (topic: string, i: number) => string) => topics.map(name)
const researchActivityName = named((topic) => `${topic}技术研究`)
const people = ['曹文博、段誉成', '吕正平、曹文博、廖小龙', '段誉成、方国平']
const authority = ['省住房和城乡建设厅', '江州市建筑业协会']

interface Register {
  /** its unit stands in "<unit>Ogn", the unit's path in "full<Unit>OgnId" */
  unit: string
  /**
   * The values offered to `sample` for each field, by field name.
   */
  values: Record<string, string[]>
  /** one line of the index, or one for each code of a field */
  line: string
  /**
   * The first name is the field on the record, the second the dictionary whose codes it holds.
   * Without it the register has a single index line.
   */
  by?: [field: string, dictionary: string]
}

/**
 * The key completes the table path through `base`. Numbers are spaced by position, so the methods
 * run 121, 128, 135, 142 and 149.
 */
const registers: Record<string, Register> = {
  ConstructionMethod: {
    unit: 'declare',
    line: '工法',
    by: ['methodLevel', 'method_level'],
    values: {
      researchActivityName,
      methodName: named((topic) => `${topic}施工工法`),
      methodNum: named((_, i) => `JZGF-${121 + i * 7}`),
      declareDate: [day(-330), day(-280)],
      methodPlace: ['江州市'],
      completedUser: people,
      approvalOgn: authority,
      filingPlace: ['集团技术中心档案室'],
    },
  },
  ResultsRegister: {
    unit: 'completed',
    line: '',
    by: ['awardType', 'award_type'],
    values: {
      researchActivityName,
      awardName: named((topic) => `${topic}关键技术`),
      certificateNum: named((_, i) => `KJ-${3056 + i * 19}`),
      completedUser: people,
      submitDate: [day(-640), day(-600)],
      awardGive: authority,
    },
  },
  OpusRegister: {
    unit: 'publish',
    line: '论文及著作',
    values: {
      opusName: named((topic) => `${topic}的工程实践`),
      copyrightOwner: people,
      serialNumber: ['CN 33-1862/TU'],
      press: ['江州科学技术出版社'],
      level: ['省级期刊', '核心期刊'],
      publicationName: ['江州建筑'],
    },
  },
  PatentRegister: {
    unit: 'declare',
    line: '专利',
    values: {
      researchActivityName,
      patentName: named((topic) => `一种用于${topic}的装置`),
      patentNum: named((_, i) => `ZL20242${1038562 + i * 4177}.${i + 3}`),
      inventor: people,
      patentee: ['江州云岳建设集团有限公司'],
      declareDate: [day(-900), day(-780)],
      pctpatent: ['1'],
      valid: ['0'],
    },
  },
  IndustryStandard: {
    unit: 'write',
    line: '行业标准',
    values: {
      standardName: named((topic) => `${topic}技术规程`),
      standardNum: named((_, i) => `T/JZJX ${12 + i}`),
      intStandard: ['1'],
      currentState: ['现行'],
      writeUser: people,
      approvalOgn: authority,
    },
  },
}

/**
 * `declare` gives `fullDeclareOgnId`. The refinement writes this field and the count filters by
 * it, so both must take the name from here.
 */
const pathKey = (unit: string) => `full${unit[0].toUpperCase()}${unit.slice(1)}OgnId`

/** The figures of the project index count the completed records of the registers. */
export function installRegisters({ sample, refine, seed, route, table }: Context): void {
  for (const [entity, { unit, values }] of Object.entries(registers)) {
    sample(base(entity), { values })
    refine(base(entity), ({ projectId }) => {
      // An unknown project leaves both unit fields undefined instead of failing.
      const project = table(projectBase).get(text(projectId))
      return { [`${unit}Ogn`]: project?.projectDepartment, [pathKey(unit)]: project?.projectDepartmentFullId }
    })
  }

  const lines = Object.entries(registers).flatMap(([entity, { unit, line, by }]) => {
    // A dictionary that is not found yields no lines at all. A register without `by` gets one line
    // with an empty label, such as `publishCount` for the publications. These names become keys of
    // one object per row, so two lines with the same name would overwrite each other.
    const kinds = by ? (dictionaries.get(by[1]) ?? []) : [{ label: '', value: `${unit}Count` }]
    return kinds.map(({ label, value }) => ({
      lineName: label + line,
      fieldName: value,
      // Counts records in state 4 whose unit path fits. For a register split by codes, the record
      // must also carry the code of this line.
      count: (path: string) =>
        selectRows(table(base(entity)).rows, { billStateId: '4', [pathKey(unit)]: path, ...(by && { [by[0]]: value }) })
          .length,
    }))
  })

  // The year is the first four characters of the award date, so the date has to begin with its
  // year.
  refine(base('ResultsRegister'), ({ awardDate }) => ({ awardYear: text(awardDate).slice(0, 4), issueDate: awardDate }))

  // The row id is the department's full path, not the project's id, because `count` needs that
  // path.
  seed(index, () =>
    table(projectBase).rows.map((project) => ({
      id: project.projectDepartmentFullId,
      name: project.projectAbbreviation,
      manage: project.manage,
      project_type_id: project.projectTypeId,
    })),
  )
  // Gives the column headings. Each `fieldName` here is the key under which the page call returns
  // its figure.
  route(`GET ${index}/linemap`, () => lines.map(({ lineName, fieldName }) => ({ lineName, fieldName })))
  route(`GET ${index}/page`, ({ query }) => {
    // `orgId` may stand anywhere in the path, so choosing a higher unit also brings the projects
    // below it. Selection runs before the figures are added, so they take no part in it.
    const own = selectRows(table(index).rows, query).filter(({ id }) => id.includes(text(query.orgId)))
    const figures = (path: string): Row => Object.fromEntries(lines.map((line) => [line.fieldName, line.count(path)]))
    return page(
      own.map((row) => ({ ...row, ...figures(row.id) })),
      query,
    )
  })
}
