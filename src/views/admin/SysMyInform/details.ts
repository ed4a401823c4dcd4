/*
 * Describes a person's record as titled panels, each mapping a field name to a plain label or to a
 * kind built around one. A coded field also names the dictionary it belongs to, such as hr_gender.
 * The contact panel is taken whole from the facts shared with the hr views.
 */
import type { Fields } from '@/bill/define'
import { code, date, files, orStored, pmcommon } from '@/bill/kinds'
import { reachable } from '@/views/hr/personFacts'

/**
 * Defined once, because the work history in lists.ts describes its own jobGradeName with the same
 * kind; a change here alters both places.
 */
export const jobGrade = pmcommon(code('职级名称', 'business_experience_rank_name'))

/** The personal record, by the titles of its panels. */
export const details: Record<string, Fields> = {
  基本信息: {
    code: '编号',
    name: '姓名',
    oldname: '曾用名',
    gender: code('性别', 'hr_gender'),
    idcard: '身份证号',
    birthdate: date('出生日期'),
    birthPace: '出生地',
    nationality: code('民族', 'hr_nationality'),
    nativePlaceName: '籍贯',
    nativeAddress: '户籍所在地',
    nationName: '国家',
    bloodType: code('血型', 'hr_blood_type'),
    maritalStatus: code('婚姻状况', 'hr_marital_status'),
    partyStatus: code('政治面貌', 'hr_partyStatus'),
    partyDate: date('入党日期'),
    photo: files('照片'),
    sign: files('签名'),
  },
  任职信息: {
    ognName: '单位名称',
    deptName: '部门名称',
    posName: '岗位名称',
    jobGradeName: jobGrade,
    attributeId: code('人员属性', 'hr_person_attributes'),
    personState: orStored(code('人员状态', 'hr_personState')),
    professionDate: date('参加工作日期'),
    loginCode: '系统登录名',
  },
  联系信息: reachable,
  学历信息: {
    firstDegree: orStored(code('第一学历', 'hr_degree')),
    firstGraduation: '第一毕业院校',
    firstGraduationDate: date('第一学历毕业日期'),
    firstMajor: '第一学历专业',
    highestDegree: orStored(code('最高学历', 'hr_degree')),
    highestGraduation: '最高毕业院校',
    highestGraduationDate: date('最高学历毕业日期'),
    highestMajor: '最高学历专业',
  },
}
