/** What sets the four kinds of contract apart, at each of their three stages. */
import type { Allowance } from '@/api/pmba/payContractChecks'
import type { Field, Form, Key } from '@/bill/define'
import { keysOf } from '@/util/list'
import { validatenull } from '@/util/validate'
import { WITH_TAX, WITHOUT_TAX } from '@/views/contracts/codes'
import type { Measured } from '@/views/contracts/excess'
import { allowed, withinAllowance } from './allowance'
import { bindsToPlan, boundsOf, keepBounds, keepsSettled, planned, settled, withinMost, type Bounds } from './bounds'
import {
  hasQuantity,
  isPriced,
  leaseLines,
  materialLines,
  ownFeature,
  priceLable,
  whenPriced,
  workLines,
} from './lines'
import { leasing, type Line, type PmBaPayContract } from './terms'

export type Stage = 'signing' | 'change' | 'ledger'
export type Term = Key<PmBaPayContract>
export type ContractForm = Form<PmBaPayContract, Measured<Allowance> & Bounds>

export interface ContractKind {
  entity: string
  /** the dictionary of its types */
  types: string
  /** the terms that only some kinds agree on */
  agreed: Term[]
  /** and those of them that nobody has to fill in */
  carried: Term[]
  labels: { [K in Term]?: string }
  lines?: Record<Stage, Field<Line[]>>
  /** what its forms do differently from the family's */
  forms: { [S in Stage]?: ContractForm }
}

const ofGoods: Term[] = ['mainMaterialAdjust', 'depositTypeId', 'depositRatio', 'depositReturn']
const ofWorks: Term[] = ['startDate', 'endDate', 'labourCostsAdjust', ...ofGoods]

const fine = { quantity: '14-4', prices: '14-4', amounts: '14-4' } as const
const coarse = { prices: '13-2', amounts: '13-2' } as const

/**
 * What a line must hold, for works and materials alike. A quantity is needed unless the contract's
 * switch says '2', and the lines of one item together may not exceed its maximum. A priced
 * contract demands one of the two prices, depending on whether it is valued with or without tax;
 * an unpriced one demands neither.
 */
const pricedBy = (item: 'workId' | 'materialId') => ({
  aspect: ownFeature(item),
  number: { required: hasQuantity, valid: withinMost(item) },
  price: whenPriced(WITH_TAX),
  priceNotTax: whenPriced(WITHOUT_TAX),
})
const labour = pricedBy('workId')
/**
 * Takes the place of the stage's project entry, so a changed subcontract is checked like a new one
 * and not by the family's 'sealed'.
 */
const locked = { projectId: { is: 'locked', says: '当前项目已封账，请重新选择!' } } as const

/**
 * Signing overrides number and so drops the maximum; only a change holds works to it. With two
 * lines of 5 for one work and a maximum of 9 on the second, the change refuses that second line.
 */
export const subcontract: ContractKind = {
  entity: 'PmBaSubcontract',
  types: 'subcontract_type',
  agreed: ofWorks,
  carried: ['totalPeriod', 'isMaDetailed', 'isLsDetailed'],
  labels: { substance: '分包范围', supplierManagerPhone: '供方项目负责人电话' },
  lines: {
    signing: workLines({ ...coarse, prices: '14-4' }),
    change: workLines({ ...fine, reasons: true }),
    ledger: workLines(coarse),
  },
  forms: {
    signing: { project: locked, lines: { details: { rules: { ...labour, number: { required: hasQuantity } } } } },
    change: { project: locked, lines: { details: { rules: labour } } },
  },
}

const materials = pricedBy('materialId')

export const purchase: ContractKind = {
  entity: 'PmBaMacontract',
  types: 'macontract_type',
  agreed: ofGoods,
  carried: ['isMpDetailed', 'isElDetailed'],
  labels: {
    substance: '采购范围',
    depositTypeId: '质保金预留方式',
    depositRatio: '质保金预留比例',
    depositReturn: '质保金全部返回时间',
  },
  lines: {
    signing: materialLines(fine),
    change: materialLines({ ...fine, reasons: true }),
    ledger: materialLines(coarse),
  },
  forms: {
    signing: {
      // This replaces the family's beside, so the allowance has to be asked for here as well. When
      // bindsToPlan says no, the spread adds nothing and no plan is fetched.
      beside: async (contract, at) => ({
        ...(bindsToPlan(at) && (await boundsOf(contract, [planned]))),
        ...(await allowed.beside(contract, at)),
      }),
      lines: { details: { rules: materials } },
      questions: [withinAllowance(({ contractAmount }) => !validatenull(contractAmount))],
      prepare(contract, at) {
        // Bounds go into the lines only along with a real change. Written regardless, they would
        // make an untouched contract look edited and cause it to be stored.
        if (at.changed) keepBounds(contract, at)
      },
    },
    change: {
      // A change asks for both bounds every time: at most what is planned, at least what is
      // settled. The details rule below replaces the family's, which is why isPriced is named
      // again.
      beside: async (contract, at) => ({
        ...(await boundsOf(contract, [planned, settled])),
        ...(await allowed.beside(contract, at)),
      }),
      rules: { details: { required: isPriced, valid: keepsSettled } },
      // A change asks for the price that the contract was not entered in
      lines: { details: { rules: { ...materials, price: materials.priceNotTax, priceNotTax: materials.price } } },
      prepare: keepBounds,
    },
  },
}

/**
 * Leases have one price, whose label follows the valuation, and no upper bound on quantity. The
 * condition given to withinAllowance never holds, so a sum below the settled amount does not stop
 * a lease.
 */
const renting: ContractForm = {
  lines: {
    details: {
      rules: {
        aspect: ownFeature('materialId'),
        number: { required: hasQuantity },
        price: { required: (_, contract) => isPriced(contract), label: priceLable },
      },
    },
  },
  questions: [withinAllowance(() => false)],
}

export const lease: ContractKind = {
  entity: 'PmBaRentcontract',
  types: 'rentcontract_type',
  agreed: keysOf(leasing),
  carried: ['isElcDetailed', 'isMpcDetailed'],
  labels: { substance: '租赁范围' },
  lines: {
    signing: leaseLines(fine),
    change: leaseLines({ ...fine, prices: '13-2', reasons: true }),
    ledger: leaseLines({ ...coarse, quantity: '13-2' }),
  },
  forms: {
    signing: renting,
    change: renting,
    ledger: { lines: { details: { rules: { price: { label: priceLable } } } } },
  },
}

/**
 * Without lines there is no details column. The ledger sets beside to undefined to switch off the
 * family's allowance query, so an amount above the plan is not marked there.
 */
export const other: ContractKind = {
  entity: 'PmBaOthercontract',
  types: 'othercontract_type',
  agreed: ofWorks,
  carried: ['totalPeriod'],
  labels: {},
  forms: { ledger: { beside: undefined } },
}
