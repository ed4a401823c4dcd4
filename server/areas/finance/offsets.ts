import { money, sum } from '../../core/amounts'
import type { Context } from '../../core/context'
import { rowsOf, text, type Row } from '../../core/http'
import { idOf } from '../../core/store'
import { labelOf } from '../../services/dictionaries/data'
import { projectBase } from '../../services/masterData/index'
import { completed, contractsOf, less, plus, ratio, share } from './books'

const ledger = '/fi/FiAssetManagement'
const department = '江州云岳建设集团有限公司/财务资金部'

const assets: [
  name: string,
  assetClass: string,
  where: (n: number) => string,
  unit: string,
  number: number,
  price: number,
][] = [
  ['滨江雅苑住宅', '0', (n) => `江州市滨江区望江路 88 号 ${3 + (n % 9)} 幢 ${5 + n}02 室`, '㎡', 118.6, 16_500],
  ['七座商务车', '1', (n) => `江A·${6200 + n * 37}K`, '辆', 1, 236_000],
  ['云湖广场地下车位', '2', (n) => `云湖广场地下二层 B${101 + n * 4} 至 B${104 + n * 4}`, '个', 4, 135_000],
]

/** Debts that are settled with assets, and what becomes of those assets. */
export function installOffsets({ table, seed, refine, sample }: Context): void {
  const receivable = (project: Row, debtRepaymentAmount: string): Row => {
    const [amountPayable, amountPaid] = [0.48, 0.36].map((part) => share(project.contractAmount, part))
    return {
      projectName: project.projectAbbreviation,
      manage: project.manage,
      contractAmount: project.contractAmount,
      confirmedAmount: share(project.contractAmount, 0.6),
      amountPayable,
      amountPaid,
      debtRepaymentAmount,
      amountDiscount: '0.00',
      remark: '',
      receivableBalanceAccounts: less(amountPayable, amountPaid),
    }
  }
  const payable = (project: Row, debtRepaymentAmount: string): Row => {
    const [contract] = contractsOf(table, project.id).toSorted((a, b) => Number(b.money) - Number(a.money))
    const [completedAmount, contractPayableAmount, paidAmount] = [0.9, 0.72, 0.3].map((part) =>
      share(contract.money, part),
    )
    return {
      projectName: project.projectAbbreviation,
      creditCodeName: contract.supplier,
      contractCode: contract.contractCode,
      contractMoney: contract.money,
      completedAmount,
      contractPayableAmount,
      paidAmount,
      debtRepaymentAmount,
      amountDiscount: '0.00',
      payableBalanceAccounts: less(contractPayableAmount, paidAmount),
      paymentProportionAfterOffset: ratio(plus(paidAmount, debtRepaymentAmount), completedAmount),
    }
  }

  /** What a line says beside its asset; the second asset of a document goes out at a loss. */
  type Side = (project: Row, value: string, given: string) => Row
  const takenIn: Side = (project, value) => ({
    transferFlag: '0',
    proposedOffsetValue: value,
    remark: '',
    projectList: [receivable(project, value)],
  })
  const givenOut: Side = (project, value, given) => ({
    proposedOffsetValue: given,
    disposalProfitLoss: less(given, value),
    projectList: [payable(project, given)],
  })
  const passedOn: Side = (project, value, given) => ({
    transferFlag: '1',
    proposedOffsetInValue: value,
    proposedOffsetOutValue: given,
    disposalProfitLoss: less(given, value),
    remark: '',
    inProjectList: [receivable(project, value)],
    outProjectList: [payable(project, given)],
  })

  const offsets = {
    FiProjectAssetsOffsetIn: takenIn,
    FiUnionProjectAssetsOffsetIn: takenIn,
    FiProjectAssetsOffsetOut: givenOut,
    FiUnionProjectAssetsOffsetOut: givenOut,
    FiAssetsDirectOffset: passedOn,
  }
  for (const [entity, side] of Object.entries(offsets)) {
    sample(`/fi/${entity}`, {
      values: {
        contractDebtTermsFlag: ['0'],
        contractDebtContent: ['经双方书面确认，可以资产抵付不超过结算价 20% 的款项'],
        debtBusinessReason: [
          side === givenOut ? '以库存抵债资产抵付到期的分包分供款' : '业主资金紧张，协商以资产抵付到期工程款',
        ],
      },
    })
    refine(`/fi/${entity}`, (offset, i) => {
      const projects = table(projectBase).rows.filter(({ id }) => contractsOf(table, id).length)
      const project = projects.find(({ id }) => id === offset.projectId) ?? projects[i % projects.length]
      const assetsList = [0, 1].map((nth) => {
        const [assetName, assetClass, where, measureUnit, number, price] = assets[(i + nth) % assets.length]
        const valuationValue = money(number * price)
        return {
          id: idOf(`asset ${offset.id} ${nth}`),
          assetName,
          assetClass,
          measureUnit,
          valuationValue,
          detailInfo: where(i),
          number: String(number),
          unitPrice: money(price),
          ...side(project, valuationValue, share(valuationValue, nth ? 0.95 : 1.02)),
        }
      })
      return {
        assetsList,
        debtAmount: money(sum(assetsList, side === passedOn ? 'proposedOffsetInValue' : 'proposedOffsetValue')),
        ...(side !== givenOut && { ownerName: project.owner }),
      }
    })
  }

  seed(ledger, () =>
    completed(table('/fi/FiProjectAssetsOffsetIn').rows).flatMap((offset) => {
      const { debtProtocolType, debtBusinessReason, ownerName, billCode, billDate, createUser, createTime } = offset
      return rowsOf(offset.assetsList).map(({ id, assetName, assetClass, detailInfo, proposedOffsetValue: value }) => ({
        id: idOf(`held ${text(id)}`),
        assetName,
        assetClass,
        detailInfo,
        debtProtocolType,
        debtBusinessReason,
        ownerName,
        billCode,
        billDate,
        createUser,
        createTime,
        debtAmount: value,
        determinationBasisOffsetValue: labelOf(
          'determination_basis_offset_value',
          text(offset.determinationBasisOffsetValue),
        ),
        offsetAssetStatus: '0',
        latestAssessedValue: share(value, 0.97),
        dptFullName: department,
        assetsOperatingIncome: share(value, 0.01),
        assetsOperatingProfit: share(value, 0.007),
      }))
    }),
  )

  const following: Record<string, (asset: Row, i: number) => Row> = {
    FiAssetsValuation: (asset) => ({
      assetsEvaluateOriginalValue: asset.debtAmount,
      postAppraisalValue: asset.latestAssessedValue,
      assetsAppraisalBasis: '第三方评估机构按市场比较法出具的评估报告',
      remark: '年度例行评估',
    }),
    FiAssetsWriteOff: () => ({ writeOffType: '1', handlerOrgName: '万芳', remark: '已挂牌出售，价款全额到账' }),
    FiAssetsToFixed: (_, i) => ({ assetsCode: `GDZC-${3041 + i}`, dptFullName: department, remark: '转为公司自用' }),
    FiAssetsOperationReg: ({ assetsOperatingIncome, assetsOperatingProfit }) => ({
      assetsOperatingIncome,
      assetsOperatingProfit,
      remark: '本季度对外出租的租金',
    }),
  }
  for (const [entity, own] of Object.entries(following))
    refine(`/fi/${entity}`, (_, i) => {
      const held = table(ledger).rows
      const asset = held[i % held.length]
      const { assetName, assetClass, detailInfo } = asset
      return { assetName, assetClass, detailInfo, financialVoucherNo: `记-${218 - i * 7}`, ...own(asset, i) }
    })
}
