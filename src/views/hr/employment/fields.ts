/** What the documents of an employee's working life say about him and his labour contract. */
import { amount, code, date, fillable, fixed, hidden, orStored, pmcommon, shown, whether } from '@/bill/kinds'

/** Where the server may send a code of the dictionary or its words. */
export const codeOrWords = (label: string, dictionary: string) => fixed(orStored(code(label, dictionary)))

export const billDate = fixed(date('单据日期'))
export const person = shown('员工姓名')
export const gender = code('性别', 'hr_gender')
export const degree = code('学历', 'hr_degree')
export const jobGradeName = (label: string) => pmcommon(code(label, 'business_experience_rank_name'))
export const attributeId = code('人员属性', 'hr_person_attributes')
export const laborDispatchUnit = pmcommon(code('劳务派遣单位', 'hr_labor_dispatch_unit'))
/** whose employee he is */
export const engagement = { attributeId: fixed(attributeId), laborDispatchUnit: fixed(laborDispatchUnit) }
/** cards show the post by its full name, forms by its short one */
export const post = { posName: shown('现任岗位'), posFullName: hidden }

export const contractCode = shown('合同编号')
export const contractType = code('合同类型', 'hr_contract_type')
export const termOfContract = code('合同签订年限', 'hr_term_of_contract')
export const contractDates = { contractStarteDate: date('合同起始日期'), contractEndDate: date('合同终止日期') }
export const duration = { contractType, termOfContract, ...contractDates }
export const pay = { isAnnualSalary: whether('是否年薪制'), compensation: amount('薪酬') }
export const trialDates = { trialStarteDate: date('试用生效日期'), trialEndDate: date('试用终止日期') }
/** The terms of a contract to be signed. All but the pay has been agreed, so only what is missing is filled in. */
export const agreed = {
  contractType: fillable(contractType),
  termOfContract: fillable(termOfContract),
  contractStarteDate: fillable(contractDates.contractStarteDate),
  contractEndDate: fillable(contractDates.contractEndDate),
  ...pay,
  isTrial: fillable(whether('是否试用')),
  trialStarteDate: fillable(trialDates.trialStarteDate),
  trialEndDate: fillable(trialDates.trialEndDate),
}

export const change = { changeType: code('变更类型', 'hr_identity_change_type'), laborDispatchUnit }
/** One of the employees whose identity is changed. */
export const changedPerson = {
  person,
  gender,
  degree,
  inductionDate: date('入职日期'),
  deptName: '部门',
  posFullName: '岗位',
  ...pay,
  ...duration,
}
