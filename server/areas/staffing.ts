/*
 * Derives staffing plans and the staffing book from the projects in state 2, using one fixed table
 * of posts and stages. monthsOf turns a project's start date into staged needs; plans store the
 * result, while standing compares it with an invented headcount. The two book routes compute their
 * rows afresh on each call and share standing, so overview and detail agree.
 */
import dayjs from 'dayjs'
import type { Context } from '../core/context'
import { rowsOf, text, type Row } from '../core/http'
import { page } from '../core/query'
import { idOf } from '../core/store'
import { projectBase } from '../services/masterData/index'

const plans = '/hr/HrCycleprojectPersonPlan'
const book = `${plans}Final`

/**
 * The order matters: the figures in a stage belong to these posts by position.
 */
const posts = [
  ['工程部', '施工员'],
  ['质量安全部', '专职安全员'],
  ['商务部', '预算员'],
  ['物资部', '材料员'],
]
/** A stage of the works, and how many people of each post it needs. */
const stages: [string, number[]][] = [
  ['基础施工', [3, 2, 1, 1]],
  ['主体结构', [6, 3, 2, 2]],
  ['装饰与安装', [4, 2, 2, 1]],
]
const sum = (figures: number[]) => figures.reduce((a, b) => a + b, 0)

function monthsOf(plan: Row, project: Row): Row[] {
  // A change asks for one more of everybody
  const more = plan.funFlag === 'adjust' ? 1 : 0
  return stages.map(([constructionNode, usual], i) => {
    // The stages begin one, six and eleven months after the planned start, so a start in January
    // gives February, July and December.
    const month = dayjs(text(project.planStartDate)).add(1 + 5 * i, 'month')
    // The first stage needs 3, 2, 1 and 1, seven people in all; a change makes that 4, 3, 2 and 2,
    // eleven in all.
    const needs = usual.map((amount) => amount + more)
    return {
      year: String(month.year()),
      month: String(month.month() + 1),
      constructionNode,
      amount: sum(needs),
      remark: '',
      detailPosList: posts.map(([dpt, pos], n) => ({
        id: idOf(`post ${text(plan.id)} ${i} ${n}`),
        dpt,
        pos,
        amount: needs[n],
        latestDate: month.date(5).format('YYYY-MM-DD'),
        latestAmount: Math.ceil(needs[n] / 2),
      })),
    }
  })
}

/** Staffing plans of the firm's projects, and the book that holds them against who is there. */
export default function installStaffing({ refine, route, table }: Context): void {
  const projects = () => table(projectBase).rows.filter(({ state }) => state === '2')

  refine(plans, (plan, i) => {
    // The projects take turns by the plan's index; at least one must be in state 2, or there is
    // nothing to read the fields from.
    const project = projects()[i % projects().length]
    const lines = table('/admin/basedatainfodetail')
    // The product line is the parent of the entry named like the project's model line. Where get
    // finds none, its id and name stay undefined.
    const line = lines.get(text(lines.find(({ name }) => name === project.modelLine)?.parentId))
    return {
      tableType: plan.funFlag === 'adjust' ? '项目全周期人员计划变更' : '项目全周期人员计划',
      projectId: project.id,
      project: project.projectAbbreviation,
      company: project.ognName,
      projectDepartment: project.projectDepartment,
      projectArea: project.address,
      region: project.area,
      useQualification: project.qualification,
      constructionUnit: project.owner,
      designUnit: project.design,
      supervisionUnit: project.supervise,
      modelLine: project.modelApp,
      productLine: line?.id,
      productName: line?.name,
      projectType: project.projectTypeId,
      structureType: project.structureTypeId,
      constructionArea: project.floorage,
      floorageUnit: project.floorageUnit,
      planStartDate: project.planStartDate,
      planEndDate: project.planEndDate,
      remark: '',
      detailList: monthsOf(plan, project),
    }
  })

  /** The projects take turns in the stage that they are in. */
  function standing(project: Row, i: number) {
    const stage = monthsOf({ id: project.id }, project)[i % stages.length]
    const records = rowsOf(stage.detailPosList).map(({ id, dpt, pos, amount, latestDate, latestAmount }, n) => {
      // Swings between one too few, just enough and one too many, but never below one. For the
      // first project, needs of 3, 2, 1 and 1 give 2, 2, 2 and 1 present.
      const present = Math.max(1, Number(amount) + ((i + n) % 3) - 1)
      const labor = Math.floor(present / 3)
      return {
        id,
        dpt,
        pos,
        atpersondetailqty: present,
        own: present - labor,
        labor,
        needperosnqty: amount,
        lockperosnqty: Math.max(0, Number(amount) - present),
        beyondperosnqty: Math.max(0, present - Number(amount)),
        date: latestDate,
        lastperosnqty: latestAmount,
      }
    })
    const row = {
      id: idOf(`staffing ${text(project.id)}`),
      projectName: text(project.projectAbbreviation),
      constructionNode: stage.constructionNode,
      atpersonqty: sum(records.map((post) => post.atpersondetailqty)),
      projectstate: project.state,
      productLineId: project.modelLineId,
      billStateId: '4',
    }
    return { row, records }
  }
  route(`GET ${book}/stankBookMain`, ({ query }) => {
    // Numbered before the keyword filter, since the index picks the stage and the headcount;
    // filtering first would change a project's figures with the search.
    const rows = projects().map((project, i) => standing(project, i).row)
    return page(
      rows.filter(({ projectName }) => projectName.includes(text(query.keyword))),
      query,
    )
  })
  route(`GET ${book}/stankBookDetail`, ({ query }) => {
    const found = projects()
      .map(standing)
      .find(({ row }) => row.id === query.mainId)
    // An unknown id gives an empty page, not an error.
    return page(found?.records ?? [], query)
  })
}
