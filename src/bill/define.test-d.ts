/** Checked by the compiler: a misspelt field name is an error. */
import { defineBill } from './define'
import { amount, code, lines, project } from './kinds'

export const bill = defineBill({
  api: '/x/Y',
  objOpt: {
    projectName: project('项目名称', { projectCode: 'projectCode' }),
    money: amount('金额'),
    costType: code('费用类型', 'x', 'costTypeName'),
    billTypeId: code('发票类型', 'y'),
    details: lines('明细', { material: '物资' }),
  },
  list: {
    pageSize: 10,
    smartNames: ['projectName', 'projectCode', 'createUser'],
    // @ts-expect-error
    card: ['projectNam'],
  },
  form: {
    required: [
      'money',
      'details',
      // @ts-expect-error
      'mony',
    ],
    // @ts-expect-error
    changes: { projectName: { clears: ['creditCode'] } },
    lines: {
      details: {
        // @ts-expect-error
        required: ['materal'],
      },
    },
    // `record` needs no annotation: its type is inferred from `objOpt`.
    start: (record) => {
      record.money = '1'
      // @ts-expect-error
      record.mony = '1'
    },
  },
})
