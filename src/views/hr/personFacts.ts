/** What the personnel files and a user's own pages both say of a person. */
import { date } from '@/bill/kinds'

export const reachable = {
  phoneMobile: '联系方式',
  phoneOffice: '办公电话',
  phoneFamily: '家庭电话',
  email: '电子邮件',
  familyAddress: '家庭地址',
  postCode: '邮政编码',
  icePerson: '紧急联系人',
  icePhone: '联系人电话',
}

export const certificate = {
  cerinfoClassificationName: '证书分类',
  code: '证书编号',
  fileCode: '归档编号',
  cerinfoRegisterOrg: '注册单位',
  cerinfoMajor: '证书专业',
  cerinfoGrade: '证书等级',
  issueCerinfoDate: date('发证时间'),
  issueCerinfoOffice: '发证机关',
  access: '取得途径',
  employingUnit: '聘任单位',
  certificateKeepingUnit: '保管单位',
  approvalDate: date('批准日期'),
  annualReviewDate: date('年审日期'),
  reEducationDate: date('再教育日期'),
}
