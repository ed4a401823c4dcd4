/** The signed contracts as they stand after their changes. */
import type { At, Query, Tabs } from '@/bill/define'
import { amount } from '@/bill/kinds'
import { coded } from '@/bill/rules'
import { sums, termsOf } from './fields'
import { sections } from './signing'

export const heading = termsOf(
  'contractName',
  'contractCode',
  'signTypeId',
  'signCompany',
  'changeNumber',
  'versionNumber',
)
/**
 * The last `money` overrides the one in `sums`, so the total carries its own label.
 */
export const standing = {
  ...termsOf('startDate', 'endDate'),
  deadline: '合同总工期 （天数）',
  ...sums,
  money: amount('合同总金额'),
}

/**
 * `query` and `filterTypes` share the key `signCompanyFullId` and must keep it alike. A post at
 * "/1/2" asks for that company; one with an empty `psmId` gives undefined, and the list is not
 * asked for.
 */
export const list = {
  pageSize: 10,
  filterTypes: {
    createTime: 20,
    signCompanyFullId: 42,
    ...coded(
      'signTypeId',
      'contractNatureId',
      'taxTypeId',
      'valuationTypeId',
      'billTypeId',
      'currencyId',
      'paymentTypeId',
      'advanceCharge',
      'advanceChargeTypeId',
      'qualificationId',
    ),
  },
  /** Those of the company in which the user acts. */
  query: ({ post }: At): Query | undefined => (post.psmId ? { signCompanyFullId: post.ognFullId } : undefined),
  stamp: false,
  zeroTags: true,
} as const

export const form = {
  ids: ['id', 'dataId', 'mainId'],
  sections,
  // Takes no account of the record: the same two tabs for each contract.
  tabs: (): Tabs<object> => ({ 基本信息: 'fields', 附件信息: 'files' }),
}
