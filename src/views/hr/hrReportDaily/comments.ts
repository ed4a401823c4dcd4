import dayjs from 'dayjs'
import type { Comment, NewComment } from '@/api/hr/HrReportDaily'
import { dateFormatter } from '@/util/date'

export const newestFirst = (comments: Comment[] | null | undefined): Comment[] =>
  [...(comments ?? [])].sort((a, b) => dayjs(b.createTime).diff(a.createTime))

/** Comments and replies alike. */
export const saidIn = (comments: Comment[] | null | undefined): Comment[] =>
  (comments ?? []).flatMap((one) => [one, ...(one.hrReportDailyEvaluationContentList ?? [])])

/** How long ago that was; from the 25th hour on, its day. */
export function getTimes(time: string, now = dayjs()): string {
  const [seconds, minutes, hours] = [now.diff(time, 'second'), now.diff(time, 'minute'), now.diff(time, 'hour')]
  if (hours > 24) return dateFormatter(time)
  if (hours > 0) return `${hours}小时前`
  if (minutes > 0) return `${minutes}分钟前`
  return seconds > 0 ? `${seconds}秒前` : time
}

/** Replies form one level under their comment, so one that answers a reply quotes it. */
export function newComment(mainId: string, evaluationContent: string, comment?: Comment, reply?: Comment): NewComment {
  if (!comment) return { mainId, parentId: '-1', evaluationContent }
  const { createUserId, createUser } = reply ?? comment
  return {
    mainId,
    parentId: comment.id,
    evaluationContent,
    replyUserId: createUserId,
    replyUser: createUser,
    quoteEvaluationContent: reply?.evaluationContent ?? '',
  }
}
