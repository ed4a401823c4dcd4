/** The entries of the firm's four ledgers, as the other party reads them. */
import type { Allowance } from '@/api/pmba/payContractChecks'
import { defineBill, type At } from '@/bill/define'
import { allFixed, amount, files, hidden, lines, price, relabelled } from '@/bill/kinds'
import { isCreator, withoutRecords } from '@/bill/rules'
import { platform } from '@/config'
import { COMPLETED } from '@/util/states'
import {
  allowanceOf,
  askAllowance,
  coversSettled,
  fitsPlan,
  watchAllowance,
  type Contract,
} from '@/views/pm/ba/payContract/allowance'
import { workLines } from '@/views/pm/ba/payContract/lines'
import type { PmBaPayContract, Terms } from '@/views/pm/ba/payContract/terms'
import purchases from '@/views/pm/ba/PmBaMacontractFinal/bill'
import others from '@/views/pm/ba/PmBaOthercontractFinal/bill'
import leases from '@/views/pm/ba/PmBaRentcontractFinal/bill'
import subcontracts from '@/views/pm/ba/PmBaSubcontractFinal/bill'
import type { Measured } from '@/views/contracts/excess'
import { ourSide, sentBack, type Return } from '../portal'

function account({ api, objOpt, form }: typeof subcontracts, own: Partial<Terms> = {}, beside = form?.beside) {
  return defineBill({
    api,
    processDefKey: false,
    objOpt: relabelled<Terms>(
      { ...allFixed(objOpt), signedFiles: hidden, ...own },
      { ...ourSide, totalPeriod: '合同总工期' },
    ),
    form: { ...form, beside, rules: { ...form?.rules, attachmentActual: {} } },
  })
}

/** For subcontracts and purchases an allowance of null is one of which nothing is left. */
const nullAsZero = (allowance: Allowance): Allowance =>
  allowance.contractAmount === null ? { ...allowance, contractAmount: 0 } : allowance
const { beside: mark } = watchAllowance((contract) => allowanceOf(contract).then(nullAsZero))

const unversioned = { changeNumber: hidden, versionNumber: hidden }

export const subcontract = account(
  subcontracts,
  { ...unversioned, qualificationId: hidden, details: workLines({ prices: '11-4', amounts: '11-4' }) },
  mark,
)
export const lease = account(leases)
export const other = account(others, unversioned)

const bought = account(
  purchases,
  {
    ...unversioned,
    substance: hidden,
    supplierManager: ourSide.supplierManager,
    supplierManagerPhone: ourSide.supplierManagerPhone,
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
  },
  mark,
)

function needsLines({ contractTypeId, isMpDetailed, isElDetailed }: PmBaPayContract): boolean {
  const mode: unknown = { 2: isMpDetailed, 3: isElDetailed }[contractTypeId]
  return ['1', '3'].includes(String(mode))
}

const lacking = {
  attachment: '合同文本未上传',
  attachmentActual: '生效合同文本未上传',
  details: '请至少添加一条明细',
}

/** The start of an approval asks about every contract, and does not mind what has been settled. */
async function withinAllowance(contract: Contract, at: At): Promise<boolean> {
  const starts = at.action === '流转'
  const allowance = nullAsZero(await (starts ? askAllowance : allowanceOf)(contract))
  if (!starts && !(await coversSettled(contract, allowance, at))) return false
  return fitsPlan(contract, allowance, at, { excess: '发起', unplanned: '流转', end: starts ? '' : '.' })
}

const withReturn = { sentBack: sentBack.field, ...bought.objOpt }

/** The one kind whose entry he may complete, or send into approval. */
export const purchase = defineBill<typeof withReturn, Measured<Allowance> & Return>({
  ...bought,
  processDefKey: 'PmBaMacontractFinal',
  objOpt: withReturn,
  form: {
    ...bought.form,
    async beside(entry, at) {
      const [allowance, back] = await Promise.all([mark(entry, at), sentBack.beside(entry, at)])
      return { ...allowance, ...back }
    },
    everySave: [withinAllowance],
    saveOrUpdate: undefined,
    // The firm makes the entry, and any of the supplier's people completes it. Its tasks lead the staff here, too.
    author: (entry, at) => platform === 'app_supplier' || isCreator(entry, at),
    returned: true,
    approves: ({ billStateId }) => billStateId !== COMPLETED,
    findsTask: true,
    tabs: withoutRecords,
    required: ['attachment', 'attachmentActual'],
    rules: { ...bought.form?.rules, details: { required: needsLines }, sentBack: sentBack.rule },
    incomplete: (errors) => Object.entries(lacking).find(([key]) => errors[key])?.[1] ?? '有必填字段未填写',
    dated: false,
  },
})
