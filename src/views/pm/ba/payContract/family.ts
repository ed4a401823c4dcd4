/** The twelve documents: each kind of contract as it is signed, as it is changed, and as it stands in its ledger. */
import { defineBill, type List } from '@/bill/define'
import { code, fillable, relabelled } from '@/bill/kinds'
import { filteredBy, withoutApproval } from '@/bill/rules'
import { isElectronic } from '@/views/contracts/codes'
import { allowed, withinAllowance } from './allowance'
import {
  lease,
  other,
  purchase,
  subcontract,
  type ContractForm,
  type ContractKind,
  type Stage,
  type Term,
} from './kinds'
import { isPriced } from './lines'
import { terms, type PmBaPayContract, type Terms } from './terms'

const kinds = { subcontract, purchase, lease, other }

const onPaper = (contract: PmBaPayContract): boolean => !isElectronic(contract)

/**
 * Every stage builds on this: the ledger directly, the other two through writing. The two
 * attachment rules exclude each other: a contract signed on paper shows attachmentActual, an
 * electronic one signedFiles.
 */
const reading: ContractForm = {
  beside: allowed.beside,
  sections: {
    合同变更: 'changeTypeId',
    金额与计价: 'money',
    租赁条件: 'priceAdjust',
    付款与担保: 'paymentTypeId',
    违约与争议: 'periodBreach',
  },
  rules: {
    attachmentActual: { visible: onPaper },
    signedFiles: { visible: isElectronic },
    money: allowed.rule,
  },
}
/**
 * Signing and change share this. A spread replaces rules as a whole, so those of reading are
 * spread in again; otherwise the attachment and money rules would be gone. Lines become required
 * once the contract counts as priced.
 */
const writing: ContractForm = {
  ...reading,
  ids: ['mainId', 'id', 'dataId'],
  returned: true,
  rules: { ...reading.rules, details: { required: isPriced } },
  questions: [withinAllowance()],
  dated: withoutApproval,
}
const always: Term[] = [
  'attachment',
  'attachmentActual',
  'projectName',
  'contractName',
  'money',
  'rateTax',
  'substance',
  'supplierManager',
  'supplierManagerPhone',
  'advanceCharge',
  'appointmentTypeId',
  'periodBreach',
  'otherBreach',
  'argueType',
]
const ofChange: Term[] = ['changeTypeId', 'changeResaon', 'moneyBefore', 'moneyAdjust']

interface AtStage {
  suffix: string
  without: Term[]
  money: string
  form: ContractForm
}
const stages: Record<Stage, AtStage> = {
  signing: {
    suffix: '',
    without: [...ofChange, 'changeNumber', 'versionNumber', 'manage', 'itemDate', 'contractId'],
    money: '合同金额',
    form: {
      ...writing,
      project: { projectId: 'locked' },
      required: [
        ...always,
        'signCompany',
        'signTypeId',
        'supplier',
        'billTypeId',
        'discount',
        'valuationTypeId',
        'contractNatureId',
        'paymentTypeId',
      ],
    },
  },
  change: {
    suffix: 'Adjust',
    without: ['manage'],
    money: '变更后合同总金额',
    form: { ...writing, project: { projectId: 'sealed' }, required: [...always, 'changeResaon', 'changeTypeId'] },
  },
  ledger: {
    suffix: 'Final',
    without: [...ofChange, 'billDate', 'contractId'],
    money: '合同总金额',
    form: { ...reading, ids: ['id', 'dataId', 'mainId'], saveOrUpdate: false },
  },
}

const termsOf = ({ agreed, carried }: ContractKind): Term[] => [...agreed, ...carried]

/** What one of the twelve has for itself. */
interface Own {
  /** terms of its kind and stage that it does not show */
  without?: Term[]
  labels?: ContractKind['labels']
  /** besides what its stage requires; "agreed" stands for the terms of its kind */
  required?: (Term | 'agreed')[]
  /** the coded columns behind those with which every list begins */
  coded: Term[]
  list: Pick<List<PmBaPayContract>, 'smartNames' | 'tags' | 'open'>
}

/** Runs of coded columns that most lists have. */
export const pricing: Term[] = ['taxTypeId', 'valuationTypeId', 'billTypeId', 'currencyId']
export const adjustable: Term[] = ['labourCostsAdjust', 'mainMaterialAdjust']
export const payment: Term[] = ['paymentTypeId', 'advanceCharge', 'advanceChargeTypeId', 'appointmentTypeId']

/**
 * Starts from all terms and takes away, so a new entry in terms shows up in every document until a
 * kind claims it or a stage leaves it out.
 */
function optionTable(kind: ContractKind, stage: Stage, { without = [], labels }: Own): Terms {
  // A term is foreign only if this kind has no claim to it. depositRatio, for instance, belongs to
  // subcontract, purchase and other, so only lease loses it.
  const foreign = Object.values(kinds)
    .flatMap(termsOf)
    .filter((key) => !termsOf(kind).includes(key))
  const absent = new Set<string>([...foreign, ...stages[stage].without, ...without])
  const all = {
    ...terms,
    contractTypeId: fillable(code('合同类型', kind.types, 'contractType')),
    ...(kind.lines && { details: kind.lines[stage] }),
  }
  // Later labels win: the stage's wording for money, then the kind's, then the document's own.
  const labelled = relabelled(all, { money: stages[stage].money, ...kind.labels, ...labels })
  return Object.fromEntries(Object.entries(labelled).filter(([key]) => !absent.has(key))) as Terms
}

export function payContract(name: keyof typeof kinds, stage: Stage, own: Own) {
  const kind = kinds[name]
  const isLedger = stage === 'ledger'
  const { suffix, form: usual } = stages[stage]
  // The kind's form replaces the stage's key by key, not deeply: subcontract's project takes the
  // place of the whole project entry, and a key set to undefined, like beside in other's ledger,
  // switches the stage's off. Rules are the exception and are merged by field at the end.
  const form = { ...usual, ...kind.forms[stage] }
  // For lease, "agreed" unfolds into all the keys of leasing. The result is added to what the
  // stage requires; a required list inside kind.forms would be overwritten below.
  const required = (own.required ?? []).flatMap((key) => (key === 'agreed' ? kind.agreed : key))

  // The path is entity plus suffix, so a changed purchase is /pmba/PmBaMacontractAdjust. A ledger
  // has no filter on billStateId. own.list is spread last, so tags given there replace the usual
  // ones.
  return defineBill({
    api: `/pmba/${kind.entity}${suffix}`,
    ...(isLedger && { processDefKey: false as const }),
    objOpt: optionTable(kind, stage, own),
    list: {
      pageSize: 20,
      filterTypes: filteredBy(...(isLedger ? [] : ['billStateId']), 'signTypeId', 'contractNatureId', ...own.coded),
      card: ['projectName', ['contractName', isLedger ? 'money' : 'createUser']],
      tags: isLedger ? ['contractTypeId', 'contractNatureId'] : ['contractTypeId', 'contractNatureId', 'money'],
      ...(isLedger && { stamp: false as const }),
      ...own.list,
    },
    form: { ...form, required: [...(usual.required ?? []), ...required], rules: { ...usual.rules, ...form.rules } },
  })
}
