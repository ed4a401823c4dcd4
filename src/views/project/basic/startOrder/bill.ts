import { defineBill, type At } from '@/bill/define'
import { brief, project, rules, sections } from '../project'

const isEmpty = (value: unknown): boolean => value === undefined || value === null || value === ''
const editing = (_: object, { editable }: At): boolean => editable

export default defineBill({
  api: '/pmproject/pmprojectstart',
  objOpt: project,
  list: {
    smartNames: ['projectName', 'owner', 'createUser'],
    card: ['projectName', ['owner', 'qualificationId']],
    tags: ['modelApp', 'modelLine', 'floorage'],
  },
  form: {
    sections,
    rules: {
      ...rules,
      projectScale: { visible: (_, { editable }) => !editable },
      floorage: { visible: editing },
      floorageUnit: { visible: editing },
      progressMonthRatio: {
        required: ({ progressTypeId, jointPayDate, progressJointRatio }) =>
          progressTypeId === '1' || (progressTypeId === '0' && isEmpty(jointPayDate) && isEmpty(progressJointRatio)),
      },
      progressJointRatio: {
        required: ({ progressTypeId, progressMonthRatio, jointPayDate }) =>
          !isEmpty(jointPayDate) || progressTypeId === '1' || (progressTypeId === '0' && isEmpty(progressMonthRatio)),
      },
      jointPayDate: {
        required: ({ progressTypeId, progressMonthRatio, progressJointRatio }) =>
          !isEmpty(progressJointRatio) ||
          progressTypeId === '1' ||
          (progressTypeId === '0' && isEmpty(progressMonthRatio)),
      },
      appointmentLimit: {
        required: ({ appointmentTypeId }) => !isEmpty(appointmentTypeId) && !['3', '4'].includes(appointmentTypeId),
      },
    },
    lines: { details: { brief } },
  },
})
