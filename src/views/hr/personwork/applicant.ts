import type { At } from '@/bill/define'
import { hidden, org, shown } from '@/bill/kinds'

/** The post for which somebody applies. */
export const applicant = {
  dept: org('所在部门', { deptId: 'orgId' }, { title: '请选择所在部门', checkType: '2' }),
  post: shown('岗位'),
  postId: hidden,
}

/** It is picked only where it did not follow from his post, and then also put right. */
export const deptRule = {
  dept: {
    editable: (_: object, { editable, post, came }: At) => editable && (!came.dept || came.dept !== post.dpt),
  },
}

export function fromPost(record: { deptId: string; dept: string; postId: string; post: string }, { post }: At): void {
  record.deptId = post.dptId
  record.dept = post.dpt
  record.postId = post.posId
  record.post = post.pos
}

export const ownOnly = ({ post }: At) => ({ createUserId: post.userId })
