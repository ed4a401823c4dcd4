/** An asset that the firm has taken in place of a debt, and the documents that follow it. */
import type { List, RecordOf } from '@/bill/define'
import { amount, code, fillable, shown } from '@/bill/kinds'
import { filteredBy } from '@/bill/rules'

export const asset = {
  assetName: fillable(shown('资产权属名称')),
  detailInfo: fillable(shown('房产坐落地址车牌号规格型号')),
  assetClass: fillable(code('资产类别', 'debt_assets_type')),
}
export const voucher = { financialVoucherNo: '财务处理凭证号' }
export const earnings = { assetsOperatingIncome: amount('资产运营收入'), assetsOperatingProfit: amount('资产运营收益') }

export const list = {
  pageSize: 10,
  filterTypes: filteredBy('assetClass'),
  card: ['detailInfo', ['createTime', 'createUser']],
} satisfies Partial<List<RecordOf<typeof asset>>>

export const required = ['assetName', 'detailInfo', 'assetClass', 'financialVoucherNo', 'remark'] as const
