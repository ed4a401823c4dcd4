/*
 * Turns the record behind a notice into an article that one page can show, whatever its kind.
 * `readNotice` picks a reader by the notice's type; each fetches its record and maps it to title,
 * facts, text, files and pieces as far as it has them. A type without a reader is fetched like
 * type 3 but yields only the head. A failed record request is not caught here and reaches the
 * caller.
 */
import { existing } from '@/api/client'
import type { SysHomeNotice } from '@/api/home'
import { competitionResults, competitions, noticeSourceApi, type RecruitNotice } from '@/api/noticeSource'
import { filesOf, timeAndPerson, type Article } from '@/components/article/article'
import { filled, sameCode } from '@/util/text'
import { invitation } from './invitation'

/** What the information page has to know of a notice. */
type NoticeKey = Pick<SysHomeNotice, 'type' | 'sourceId'>

/**
 * Keeps the first ten characters of the time, so "2024-05-01 08:30" becomes "2024-05-01"; a
 * missing time stays undefined.
 */
const headOf = ({ title, finishedTime, createUser }: RecruitNotice): Article<number> => ({
  title,
  facts: timeAndPerson(finishedTime?.slice(0, 10), createUser),
})

/** By the type of the notice. */
const readers: Record<string, (id: string) => Promise<Article<number>>> = {
  async 2(id) {
    const { title, time, user, content } = await existing(noticeSourceApi.fetchList(id))
    return { title, facts: timeAndPerson(time, user), body: content }
  },
  // Empty tags are filtered out before the rest become texts; the other way round, a missing
  // number would show as "undefined". Without a detail list, `pieces` is undefined.
  async 3(id) {
    const notice = await existing(noticeSourceApi.fetchList3(id))
    return {
      ...headOf(notice),
      pieces: notice.hrRecruitDetailList?.map((post) => ({
        title: post.pos,
        aside: post.arrivalDate,
        tags: [sameCode(post.internalRecruitment, '0') && '可内招', post.number, post.address]
          .filter(Boolean)
          .map(String),
        facts: [
          ['专业要求', post.occupationRequirement],
          ['学历要求', post.educationRequirement],
          ['岗位要求', post.jobRequirement],
        ],
      })),
    }
  },
  // The files are fetched only after the record, which holds their ids.
  async 5(id) {
    const result = await existing(competitionResults.getObj(id))
    return {
      title: result.competitionName,
      facts: timeAndPerson(result.finishedTime, result.createUser),
      text: filled`公示截止日期：${result.end}\n${result.content}`,
      files: await filesOf(result.attachment),
      pieces: result.hrInCompetitionPublicDetailList?.map((post) => ({
        title: post.pos,
        aside: post.competitionPerson,
      })),
    }
  },
  // Passes an empty time, so only the creator is given for the facts.
  async 6(id) {
    const competition = await existing(competitions.getObj(id))
    return {
      title: competition.name,
      facts: timeAndPerson('', competition.createUser),
      text: filled`报名截止日期：${competition.end}\n${competition.jobDescription}`,
      files: await filesOf(competition.attachment),
      pieces: competition.hrInCompetitionDetailList?.map((post) => ({
        title: post.pos,
        aside: filled`招聘人数: ${post.number}人`,
        facts: [['岗位要求', post.jobRequirement]],
      })),
    }
  },
  // Renames two fields to what `invitation` expects; the host, start and end come along in the
  // rest. The attachments arrive as objects here, so their ids are first joined by commas.
  async 7(id) {
    const { metting: room, netmetting: format, ...notice } = await existing(noticeSourceApi.fetchList2(id))
    return {
      title: notice.title,
      facts: timeAndPerson(notice.finishedTime, notice.person),
      text: await invitation({ ...notice, room, format }),
      files: await filesOf(notice.attachmentMap?.map((file) => file.id).join(',')),
    }
  },
}

/** The record behind a notice; of a kind that nobody knows only the head. */
export const readNotice = ({ type, sourceId }: NoticeKey): Promise<Article<number>> =>
  (readers[type] ?? (async (id) => headOf(await existing(noticeSourceApi.fetchList3(id)))))(sourceId)
