import { getPostings, getTalents, type Listing, type Posting, type Talent } from '@/api/hr/recruitment'
import type { PageResult } from '@/api/types'
import type { Query } from '@/util/query'
import { rangesOf, type TalentFilter } from './filter'

/** Tags in the filter panel, from a dictionary. */
export interface Choice {
  field: 'sex' | 'age' | 'seniority' | 'salaryExpectation' | 'fastestDepartureTime'
  label: string
  dict: string
  /** the filter holds the ranges that the entries stand for, not their codes */
  ranges?: true
}

/** What tells the two sides of recruitment apart. */
export interface Market<R extends Listing = Listing> {
  form: string
  fetchList(query: Query): Promise<PageResult<R>>
  /** all, collected, and those that the user has approached */
  views: [string, string, string]
  /** what it asks for beyond what both do; `approached` is 1 in the third view */
  query(filter: TalentFilter, approached: 1 | ''): Query
  /** another view also ends the order and the search for a position */
  viewsStartAfresh: boolean
  /** how far the dates of a new filter reach from today */
  months: number
  dates: Record<'issueDateStart' | 'issueDateEnd', { label: string; placeholder: string }>
  byEnterprise: boolean
  choices: Choice[]
}

const salary: Choice = { field: 'salaryExpectation', label: '薪酬', dict: 'salary_expectation', ranges: true }

/** Postings, for those who look for work. */
export const board: Market<Posting> = {
  form: '/views/hr/HrPlanRecruitDetail/form',
  fetchList: getPostings,
  views: ['全部职位', '我的收藏', '已投递'],
  query: ({ ogn }, deliverData) => ({ ogn, deliverData }),
  viewsStartAfresh: true,
  months: 3,
  dates: {
    issueDateStart: { label: '到岗日期', placeholder: '请选择到岗开始日期' },
    issueDateEnd: { label: '到岗日期', placeholder: '请选择到岗结束日期' },
  },
  byEnterprise: true,
  choices: [salary],
}

/** Talents, for those who look for people. */
export const pool: Market<Talent> = {
  form: '/views/hr/HrTalentsHighSeas/form',
  fetchList: getTalents,
  views: ['全部人才', '我的收藏', '已邀约'],
  query: ({ sex, age, seniority, fastestDepartureTime }, inviteData) => ({
    sex,
    ageList: rangesOf(age),
    seniorityList: rangesOf(seniority),
    fastestDepartureTimeList: fastestDepartureTime,
    inviteData,
  }),
  viewsStartAfresh: false,
  months: -3,
  dates: {
    issueDateStart: { label: '开始日期', placeholder: '请选择开始日期' },
    issueDateEnd: { label: '结束日期', placeholder: '请选择结束日期' },
  },
  byEnterprise: false,
  choices: [
    { field: 'sex', label: '性别（单选）', dict: 'hr_gender' },
    { field: 'age', label: '年龄', dict: 'hr_age', ranges: true },
    { field: 'seniority', label: '工龄', dict: 'hr_seniority', ranges: true },
    salary,
    { field: 'fastestDepartureTime', label: '离任时间', dict: 'fastest_departure_time' },
  ],
}
