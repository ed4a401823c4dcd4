/*
 * Completes recruitment documents from two fixed lists, one of posts and one of competitions.
 * Demands and plans build their lines with one helper, competitions and publicities with another,
 * so related documents use the same wording. Publicities find their competition by its composed
 * name.
 */
import dayjs from 'dayjs'
import type { Context } from '../../core/context'
import { isCompleted } from '../../core/documents'
import { text, type Row } from '../../core/http'
import { daysAfter, idOf } from '../../core/store'
import { labelOf } from '../../services/dictionaries/data'
import { competitions, posts } from './data'

/** Demands and plans ask for the posts that stand on the board; publicities name the winners of competitions. */
export function refineDocuments({ refine, table }: Context): void {
  // Reads a post by position and skips its department, salary and place, which the callers add
  // where their lines need them.
  const wanted = (document: Row, [pos, , number, degree, , , subjects, asked]: (typeof posts)[number]) => ({
    pos,
    number,
    arrivalDate: daysAfter(document.createTime, 45),
    occupationRequirement: subjects,
    educationRequirement: `${labelOf('hr_degree', degree)}及以上`,
    jobRequirement: asked,
  })

  refine('/hr/HrRecruit', (demand, i) => {
    const dept = posts[i % posts.length][1]
    // Even rows ask for the first two posts of the department and odd rows for the last two; a
    // department with two posts or fewer gets the same list either way.
    const own = posts.filter((post) => post[1] === dept).slice(i % 2 ? -2 : 0, i % 2 ? undefined : 2)
    return {
      dept,
      deptId: table('/admin/org').find(({ name }) => name === dept)?.id,
      remark: '新开工项目较多，现有人员无法调剂。',
      hrRecruitDetailList: own.map((post, n) => ({
        ...wanted(demand, post),
        posTemplateId: n % 2 ? '' : idOf(`post template ${post[0]}`),
        internalRecruitment: String(n % 2),
        address: post[5].replace('/', ''),
      })),
    }
  })

  refine('/hr/HrPlanRecruit', (plan, i) => {
    const channel = labelOf('hr_recruitment_channels', text(plan.recruitmentChannelId))
    // The budget moves in steps of 3,000 from 12,000 to 30,000 and then starts again.
    return {
      name: `${dayjs(text(plan.createTime)).format('YYYY年M月')}${channel}计划`,
      recruitmentChannel: channel,
      start: daysAfter(plan.createTime, 5),
      end: daysAfter(plan.createTime, 40),
      money: String(12000 + 3000 * (i % 7)),
      remark: '',
      hrPlanRecruitDetailList: [i, i + 3]
        .map((n) => posts[n % posts.length])
        .map((post) => ({ ...wanted(plan, post), dept: post[1], salary: post[4] })),
    }
  })

  /** The first two are in the news: each as the latest completed document of its kind. */
  function competitionOf(base: string, document: Row, i: number, announced: number) {
    const latest = table(base).find(isCompleted)
    // The latest completed document gets the reserved entry; the others share entries 2 to 5, so
    // the list needs at least six.
    const [pos, jobRequirement, winners] = competitions[document.id === latest?.id ? announced : 2 + (i % 4)]
    // Vacancies are counted from the winners' names: two names joined by 、 give 2.
    return { pos, winners, line: { ogn: document.createOgn, pos, number: winners.split('、').length, jobRequirement } }
  }
  refine('/hr/HrInCompetition', (competition, i) => {
    const { pos, line } = competitionOf('/hr/HrInCompetition', competition, i, 0)
    return {
      name: `${pos}内部竞聘`,
      dept: '人力资源部',
      end: daysAfter(competition.createTime, 15),
      jobDescription: '按报名、资格审查、竞聘演讲、民主测评的程序进行。',
      competitionScope: '在本公司工作满两年、上年度考核称职以上的员工。',
      remark: '',
      hrInCompetitionDetailList: [line],
    }
  })
  refine('/hr/HrInCompetitionPublic', (result, i) => {
    const { pos, winners, line } = competitionOf('/hr/HrInCompetitionPublic', result, i, 1)
    // The name must be put together exactly as the competitions do it, or the id stays empty.
    return {
      competitionId: table('/hr/HrInCompetition').find(({ name }) => name === `${pos}内部竞聘`)?.id ?? '',
      competitionName: `${pos}竞聘结果公示`,
      finishedTime: isCompleted(result) ? result.createTime : null,
      end: daysAfter(result.createTime, 7),
      content: '经民主测评和面试，现将拟聘人员予以公示。如有异议，请在公示期内向人力资源部反映。',
      remark: '',
      attachment: idOf('file 会议签到表.txt'),
      hrInCompetitionPublicDetailList: [{ ...line, competitionPerson: winners.replaceAll('、', '<br/>') }],
    }
  })
}
