import { shown } from '@/bill/kinds'

/** What a report repeats of its project. */
export const projectFacts = {
  projectName: shown('项目名称'),
  province: shown('项目地点'),
  owner: shown('业主单位'),
  ownerPerson: shown('业主单位负责人'),
  supervise: shown('监理单位'),
  supervisePerson: shown('监理单位负责人'),
}
