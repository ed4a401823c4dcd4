/** The entries of the firm's four ledgers, as the other party reads them. */
import { defineBill } from '@/bill/define'
import { amount, files, hidden, lines, price, relabelled } from '@/bill/kinds'
import { isDraft } from '@/bill/rules'
import { withinAllowance } from '@/views/pm/ba/payContract/allowance'
import type { PmBaPayContract, Terms } from '@/views/pm/ba/payContract/terms'
import purchases from '@/views/pm/ba/PmBaMacontractFinal/bill'
import others from '@/views/pm/ba/PmBaOthercontractFinal/bill'
import leases from '@/views/pm/ba/PmBaRentcontractFinal/bill'
import subcontracts from '@/views/pm/ba/PmBaSubcontractFinal/bill'
import { ourSide } from '../portal'

function account({ api, objOpt, form }: typeof subcontracts, own: Partial<Terms> = {}) {
  return defineBill({
    api,
    processDefKey: false,
    objOpt: relabelled<Terms>({ ...objOpt, signedFiles: hidden, ...own }, { ...ourSide, totalPeriod: '合同总工期' }),
    form: { ...form, rules: { ...form?.rules, attachmentActual: {} } },
  })
}

export const subcontract = account(subcontracts)
export const lease = account(leases)
export const other = account(others)

const bought = account(purchases, {
  attachment: files('合同文本'),
  attachmentActual: files('生效合同文本'),
  details: lines('采购物资', {
    material: '物资名称',
    spec: '规格',
    unit: '单位',
    aspect: '材料特征',
    number: '工程量',
    price: price('单价', '11-4'),
    tax: amount('增值税', '11-4'),
    amount: amount('金额', '11-4'),
    remark: '备注',
  }),
})

function needsLines({ contractTypeId, isMpDetailed, isElDetailed }: PmBaPayContract): boolean {
  const mode: unknown = { 2: isMpDetailed, 3: isElDetailed }[contractTypeId]
  return ['1', '3'].includes(String(mode))
}

const lacking = {
  attachment: '合同文本未上传',
  attachmentActual: '生效合同文本未上传',
  details: '请至少添加一条明细',
}

/** The one kind whose entry he may complete. */
export const purchase = defineBill({
  ...bought,
  form: {
    ...bought.form,
    saveOrUpdate: undefined,
    editable: isDraft,
    submit: isDraft,
    required: ['attachment', 'attachmentActual'],
    rules: { ...bought.form?.rules, details: { required: needsLines } },
    incomplete: (errors) => Object.entries(lacking).find(([key]) => errors[key])?.[1] ?? '有必填字段未填写',
    guard: withinAllowance(undefined, { excess: '发起', unplanned: '流转' }),
    dated: false,
  },
})
