/*
 * Fills the contract ledger and the suppliers' bidding concerns from other tables, and answers
 * queries about one supplier by his credit code. Ledger rows come from the pay contracts and their
 * projects, concerns from the supplier register. The register page joins enrolments and ledger
 * rows to each supplier, so the credit code has to be the same string in all these tables.
 */
import dayjs from 'dayjs'
import { decimal, money } from '../../core/amounts'
import type { Context } from '../../core/context'
import { isCompleted } from '../../core/documents'
import { pick, text, type Row } from '../../core/http'
import { page, selectRows } from '../../core/query'
import { day } from '../../core/store'
import { labelOf } from '../../services/dictionaries/data'
import { payContracts, projectOf, supplierBase } from '../../services/masterData/index'
import { enrolments } from './tenders'

const ledger = '/mdb/ContractAccount'
const concerns = '/pmba/PmBaBiddingConcernSetting'

/** What a supplier's file asks by his credit code. */
export function installSupplierFile({ route, table, seed }: Context): void {
  const of = (base: string, creditCode: unknown) => table(base).rows.filter((row) => row.creditCode === creditCode)

  seed(ledger, () =>
    payContracts(table).map((contract) => {
      // A contract of 1,000,000 gives 400,000 payable, split into 320,000 for countAcAmount and
      // 80,000 for makeCollectionAmount, since 0.32 + 0.08 = 0.4.
      const share = (part: number) => money(decimal(contract.money).times(part))
      return {
        ...pick(contract, ['id', 'projectName', 'contractName', 'endDate', 'creditCode']),
        signDate: contract.billDate,
        projectDepartmentFullId: projectOf(table, contract).projectDepartmentFullId,
        contractMethod: '1',
        contractType: labelOf('pm_ba_supplier', text(contract.contractTypeId)),
        contractMoney: contract.money,
        settlePayableAmount: share(0.4),
        countAcAmount: share(0.32),
        makeCollectionAmount: share(0.08),
        amountDiscount: null,
      }
    }),
  )

  function statisticsOf({ creditCode, createTime }: Row): Row {
    const [bids, contracts] = [of(enrolments, creditCode), of(ledger, creditCode)]
    // The register was begun when its firms had worked for two years already
    const months = dayjs().diff(text(createTime), 'month') + 24
    // State '3' is the winning bid, as the enrolments seed sets it. A contract that ends today
    // still counts as in process. A supplier registered 14 months ago has 38 months, shown as
    // 3年2个月.
    return {
      bidNum: bids.length,
      successfulNum: bids.filter(({ state }) => state === '3').length,
      signContractNum: contracts.length,
      contractInProcessNum: contracts.filter(({ endDate }) => text(endDate) >= day()).length,
      yearNewContractNum: contracts.filter(({ signDate }) => dayjs().isSame(text(signDate), 'year')).length,
      cooperationFixedNumberOfYears: `${Math.floor(months / 12)}年${months % 12}个月`,
    }
  }
  // Rows are selected before the figures are added, so selectRows never sees the counts and a
  // query cannot select by them.
  route(`GET ${supplierBase}/quailfiedPage`, ({ query }) =>
    page(
      selectRows(table(supplierBase).rows, query).map((supplier) => ({ ...supplier, ...statisticsOf(supplier) })),
      query,
    ),
  )

  /** Every fourth supplier has set none. */
  seed(concerns, () => {
    const productLines = table('/admin/basedatainfodetail').rows.filter(
      ({ businessType, name }) => businessType === 'MK_LINE_PRODUCT' && /房屋建筑|基础设施/.test(text(name)),
    )
    // A supplier left out here, such as index 3 or 7, gets an empty list from getByCreditCode. The
    // scope is cut at 与, 及 and 、 so that each part becomes a keyword of its own.
    return table(supplierBase)
      .rows.filter((_, i) => i % 4 < 3)
      .map(({ creditCode, type, scope }) => ({
        creditCode,
        biddingType: type,
        projectType: productLines.map(({ id }) => id).join(','),
        estimatedAmountStart: '50',
        estimatedAmountEnd: '2000',
        pmBaBiddingConcernSettingDetailTwoList: [
          ...text(scope)
            .split(/[与及、]/)
            .map((valueData) => ({ typeName: '招标名称关键字', valueData })),
          ...['江州市', '云州市'].map((valueData) => ({ typeName: '项目属地', valueData })),
        ],
      }))
  })
  route(`GET ${concerns}/getByCreditCode/:code`, ({ params }) => of(concerns, params.code))
  route('GET /pmba/PmBaContractFinsettle/getByCreditCode/:code', ({ params }) =>
    of('/pmba/PmBaContractFinsettle', params.code).filter(isCompleted),
  )
}
