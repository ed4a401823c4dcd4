/*
 * Fills the contracts that are being drawn up and the ledger of those in force, for each contract
 * family. Models are taken in turn, adapted scales one to the size of the project, and
 * contractTerms turns it into a row that usualTerms and papers complete. The electronic sign flows
 * are drawn from the completed contracts and depend on the signTypeId set here. The ledger gets
 * one more contract on a finished project, and its rows get the change count that the change
 * orders work back from.
 */
import dayjs from 'dayjs'
import { dayOf } from '../../core/documents'
import { contractRow, contractTerms } from '../../services/masterData/contracts'
import { projectBase, projectOf, supplierBase } from '../../services/masterData/index'
import type { Context } from '../../core/context'
import { contractFamilies, type ContractSeed } from '../../services/masterData/data'
import { pick, text, type Row } from '../../core/http'
import { idOf } from '../../core/store'
import { changesOf, ledgerOf, modelsOf } from './ledger'

/** What contracts with subcontractors, sellers and lessors usually agree on. */
const usualTerms = {
  discount: '无',
  labourCostsAdjust: '1',
  mainMaterialAdjust: '1',
  advanceChargeTypeId: '4',
  advanceChargeType: '无需担保',
  advanceChargeTypeRatio: '0',
  appointmentRatio: '0',
  depositTypeId: '0',
  depositRatio: '3',
  depositReturn: '2',
  periodBreach: '每延误一天，按合同金额的万分之五支付违约金',
  otherBreach: '质量不合格的部分无偿返工，并承担由此造成的损失',
  argueType: '协商，协商不成向工程所在地人民法院提起诉讼',
  priceAdjust: '1',
  priceForm: '含操作人员工资、保险及日常维修',
  limitRent: '按实际使用月数',
  limitStart: '安装验收合格次日起',
  limitFree: '春节停工期间 15 天',
  valuationCompleted: '按月结算，不足一月按天折算',
  turnType: '运至现场指定地点',
  returnType: '现场清点后由出租方运回',
  freightType: '进退场运费由出租方承担',
}

/**
 * The file ids come from the name alone, so the sign flow below finds the same file by repeating
 * it.
 */
const papers = ({ contractTypeId, startDate, endDate }: Row): Row => ({
  totalPeriod: String(dayjs(text(endDate)).diff(text(startDate), 'day')),
  contractTempId: idOf(`template ${text(contractTypeId)}`),
  attachment: idOf('file 合同文本.pdf'),
  attachmentActual: idOf('file 合同文本.pdf'),
})

/** Contracts on their way to the signature, and those in force. */
export function installContracts({ table, refine, afterwards, seed }: Context): void {
  const { busy } = ledgerOf({ table })

  /** The same work on another site, in its size. */
  function adapted(model: ContractSeed, project: Row, signed: number): ContractSeed {
    const original = table(projectBase).find((row) => row.projectAbbreviation === model.project)
    // The model's project must be found by its abbreviation, or size becomes NaN and spreads into
    // the scaled numbers.
    const size = Number(project.contractAmount) / Number(original?.contractAmount)
    // A line with number 1 is a lump sum and scales by price, to whole thousands; the others scale
    // by number, with 1 as the least. At a size of 0.4, 1 at 123,000 becomes 1 at 49,000, 300
    // pieces become 120 and 2 become 1.
    return {
      ...model,
      project: text(project.projectAbbreviation),
      signed,
      lines: model.lines.map(([name, spec, unit, aspect, number, price]) =>
        number === 1
          ? [name, spec, unit, aspect, 1, Math.round((price * size) / 1000) * 1000]
          : [name, spec, unit, aspect, Math.max(1, Math.round(number * size)), price],
      ),
    }
  }

  for (const entity of contractFamilies) {
    const models = modelsOf(entity)
    refine(`/pmba/${entity}`, (row, i) => {
      // Days from today, negative for the past: a row created 30 days ago gives -30.
      const signed = dayjs(text(row.createTime)).diff(dayjs(), 'day')
      const model = adapted(models[i % models.length], projectOf(table, row), signed)
      const contract = contractTerms(model, row.id, table(projectBase).rows, table(supplierBase).rows)
      // Rows 3, 7, 11 and so on are signed electronically. Their empty attachmentActual has to
      // follow papers in the result, which would otherwise put the file id back.
      const isElectronic = i % 4 === 3
      return {
        ...contract,
        ...usualTerms,
        billDate: dayOf(row),
        contractCode: `HT${text(row.billCode).replace(/\D/g, '')}`,
        ...papers(contract),
        signTypeId: isElectronic ? '1' : '0',
        signType: isElectronic ? '电子签约' : '纸质签约',
        ...(isElectronic && { attachmentActual: '' }),
        // Older contracts know their way of payment by its name alone
        ...(row.billStateId === '4' && i % 2 === 1 && { paymentTypeId: null, paymentType: '按节点付款' }),
      }
    })
  }
  seed('/esign/EsignSignFlow', () => {
    const file = table('/admin/sys-file').get(idOf('file 合同文本.pdf'))
    return contractFamilies.flatMap((entity) =>
      table(`/pmba/${entity}`)
        .rows.filter(({ signTypeId, billStateId }) => signTypeId === '1' && billStateId === '4')
        .map(({ id, contractName }) => ({
          bizNum: id,
          signFlowStatus: '2',
          files: [{ fileName: `${text(contractName)}（已签署）.pdf`, downloadUrl: file?.url }],
        })),
    )
  })

  for (const entity of contractFamilies) {
    // The last of a ledger is answered sparsely, so it belongs to a finished project, for which nobody picks contracts
    afterwards(`/pmba/${entity}Final`, (ledger) => {
      const projects = table(projectBase).rows
      const finished = projects.find(({ state }) => state === '4') ?? {}
      // The signature is counted in days as above, so it lies 1000 days back. The lookup relies on
      // each family having at least one model.
      const model = adapted(modelsOf(entity).at(-1)!, finished, -1000)
      const author = pick(ledger.rows[0], ['createUser', 'createUserId'])
      ledger.add(contractRow(model, contractFamilies.indexOf(entity), projects, table(supplierBase).rows, author))
    })
    refine(`/pmba/${entity}Final`, (row) => {
      // Five busy contracts get ceil(8 / 5) = 2 changes and version V3.0; the rest stay at 0 and
      // V1.0.
      const changes = busy(entity).some(({ id }) => id === row.id) ? changesOf(entity) : 0
      return {
        ...usualTerms,
        ...papers(row),
        manage: projectOf(table, row).manage,
        changeNumber: String(changes),
        versionNumber: `V${changes + 1}.0`,
      }
    })
  }
}
