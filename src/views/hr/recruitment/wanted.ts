import { date, long, number } from '@/bill/kinds'

/** A post to be filled, as demands and plans list it. */
export const wantedPost = {
  number: number('需求人数', '13-0'),
  arrivalDate: date('到岗日期'),
  occupationRequirement: '专业要求',
  educationRequirement: '学历要求',
  jobRequirement: long('岗位要求'),
}

/** A post for which the staff compete. */
export const competedPost = {
  pos: '招聘岗位',
  ogn: '招聘单位',
  number: wantedPost.number,
  jobRequirement: wantedPost.jobRequirement,
}
