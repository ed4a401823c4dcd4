/*
 * Builds the bills that settle a debt with assets from what each kind calls its own: a head, its
 * assets, smart names and perhaps a title for the card. The head comes first, followed by the
 * shared agreement, the asset lines and the papers. All fields of the head and the agreement are
 * required, and so are the assets. The filter for the basis of the offset value is added only
 * where the head has that field.
 */
import type { AnyBill, Fields, Key, List, RecordOf } from '@/bill/define'
import { amount, code, date, files, fillable, fixed, lines, long, project, shown, whether } from '@/bill/kinds'
import type { Assets } from './assetLines'

export const ofProject = { projectName: fillable(project('项目名称')) }
export const fromOwner = {
  ownerName: shown('业主单位'),
  determinationBasisOffsetValue: code('抵入价值确定依据', 'determination_basis_offset_value'),
}

const agreement = {
  debtProtocolType: code('抵债协议类型', 'debt_protocol_type'),
  contractDebtTermsFlag: whether('合同是否约定抵债条款'),
  contractDebtContent: long('合同约定抵债条款内容'),
  debtBusinessReason: long('抵债业务事由'),
}
/**
 * The date and the sum stand outside the agreement because every key in there becomes required.
 */
const settled = { billDate: date('单据日期'), ...agreement, debtAmount: fixed(amount('抵债金额')) }
const papers = {
  attachmentDebtsAssetsBusinessApply: fixed(files('抵债资产业务申请')),
  attachmentOwnerSubcontractDistributionSettlement: fixed(files('业主及分包分供结算')),
  attachmentAssetsValuationStatement: fixed(files('资产评估报告')),
  attachmentMarketValueCertificate: fixed(files('市场价值证明')),
  attachmentProposedContract: fixed(files('拟签合同')),
}

/**
 * Limits the smart names to fields of the head and the shared part; asset lines and papers cannot
 * be named.
 */
type Offset<Head> = RecordOf<Head & typeof settled>
interface Own<Head> {
  /** whose debt it is; all of it is required */
  head: Head
  assets: Assets
  /** the first line of its card; without one the agreement stands there */
  title?: keyof Head & string
  smartNames: Key<Offset<Head>>[]
}

/**
 * With a title, the protocol type and the sum move to the tags. Without one they fill the card's
 * two rows, beside time and creator, and there are no tags.
 */
const cardOf = (title?: string): Pick<List<Record<string, unknown>>, 'card' | 'tags'> =>
  title
    ? { card: [title, ['createTime', 'createUser']], tags: ['debtProtocolType', 'debtAmount'] }
    : {
        card: [
          ['debtProtocolType', 'createTime'],
          ['debtAmount', 'createUser'],
        ],
      }

/** A debt that is settled with assets instead of money. */
export const debtOffset = <Head extends Fields>(
  entity: string,
  { head, assets, title, smartNames }: Own<Head>,
): AnyBill => ({
  api: `/fi/${entity}`,
  objOpt: { ...head, ...settled, assetsList: lines(assets.label, assets.columns), ...papers },
  list: {
    pageSize: 10,
    smartNames,
    filterTypes: {
      createTime: 20,
      billStateId: 30,
      debtProtocolType: 30,
      contractDebtTermsFlag: 30,
      ...('determinationBasisOffsetValue' in head && { determinationBasisOffsetValue: 30 }),
    },
    ...cardOf(title),
    zeroTags: true,
  },
  form: {
    required: [...Object.keys({ ...head, ...agreement }), 'assetsList'],
    rules: { assetsList: { message: assets.message } },
    lines: { assetsList: assets.settings },
  },
})
