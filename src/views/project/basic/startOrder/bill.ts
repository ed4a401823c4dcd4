import { defineBill, type At } from '@/bill/define'
import { emptiedByNo } from '@/bill/rules'
import { brief, listedScale, project, rules, sections } from '../project'
import { validatenull } from '@/util/validate'

const editing = (_: object, { editable }: At): boolean => editable

export default defineBill({
  api: '/pmproject/pmprojectstart',
  objOpt: project,
  list: {
    pageSize: 20,
    smartNames: ['projectCode', 'projectAbbreviation', 'projectName', 'owner', 'createUser'],
    card: ['projectName', ['owner', 'qualificationId']],
    tags: ['modelApp', 'modelLine', 'floorage'],
    fields: listedScale,
  },
  form: {
    returned: true,
    sections,
    rules: {
      ...rules,
      projectScale: { visible: (_, { editable }) => !editable },
      floorage: { visible: editing },
      floorageUnit: { visible: editing },
      progressMonthRatio: {
        required: ({ progressTypeId, jointPayDate, progressJointRatio }) =>
          progressTypeId === '1' ||
          (progressTypeId === '0' && validatenull(jointPayDate) && validatenull(progressJointRatio)),
      },
      progressJointRatio: {
        required: ({ progressTypeId, progressMonthRatio, jointPayDate }) =>
          !validatenull(jointPayDate) ||
          progressTypeId === '1' ||
          (progressTypeId === '0' && validatenull(progressMonthRatio)),
      },
      jointPayDate: {
        required: ({ progressTypeId, progressMonthRatio, progressJointRatio }) =>
          !validatenull(progressJointRatio) ||
          progressTypeId === '1' ||
          (progressTypeId === '0' && validatenull(progressMonthRatio)),
      },
      appointmentLimit: {
        required: ({ appointmentTypeId }) =>
          !validatenull(appointmentTypeId) && !['3', '4'].includes(appointmentTypeId),
      },
    },
    lines: { details: { brief } },
    prepare: emptiedByNo({
      advanceCharge: [
        'advanceChargeRatio',
        'advanceChargeTypeId',
        'advanceChargeType',
        'advanceChargeTypeRaio',
        'advanceReturnTypeId',
        'advanceReturnType',
      ],
      whetherPeriodBreachLimit: ['periodBreachLimitRatio'],
    }),
  },
})
