import type { At } from '@/bill/define'
import { hidden, shown } from '@/bill/kinds'

/** The post for which somebody applies. */
export const applicant = { dept: shown('所在部门'), post: shown('岗位'), deptId: hidden, postId: hidden }

export function fromPost(record: { deptId: string; dept: string; postId: string; post: string }, { post }: At): void {
  record.deptId = post.dptId
  record.dept = post.dpt
  record.postId = post.posId
  record.post = post.pos
}

export const ownOnly = ({ post }: At) => ({ createUserId: post.userId })
