/*
 * Works out what lies in each project's store from the documents themselves: completed material
 * receipts plus returns, less the documents listed in outflows. No running balance is kept, so a
 * change to a document shows in the next calculation. Issues, transfers out, counts, declarations
 * and disposals are drawn from received stock, while returns start from completed issues and
 * transfers in from completed transfers out. The stock id, made from project and material, ties
 * their lines together.
 */
import { decimal, money, sum } from '../../core/amounts'
import type { Context } from '../../core/context'
import { dayOf } from '../../core/documents'
import { list, pick, record, rowsOf, text, type Row } from '../../core/http'
import { groupBy, idOf } from '../../core/store'
import { projectBase, projectOf } from '../../services/masterData/index'
import {
  article,
  booked,
  completed,
  linesOf,
  material,
  notBelowZero,
  nthFor,
  ofProject,
  partOf,
  placesOf,
  worth,
} from './goods'

const issues = '/material/PmMiMrOutStock'
const returns = '/material/PmMiMrReturnStock'
const transfersOut = '/material/PmMiAllotOutStock'
const transfersIn = '/material/PmMiAllotInStock'
const counts = '/material/PmMiMrCheck'
const declarations = '/material/PmMiIdleMi'
const disposals = '/material/PmMiHandle'

/** The documents that take from a store, with their quantities. */
const outflows = {
  '/material/PmMiMrInStockHc': 'currHcNumber',
  [issues]: 'outStockNumber',
  [transfersOut]: 'currAllotNumber',
  [disposals]: 'adjustNumber',
}

/**
 * Order matters, since the first matching pattern wins: a name with both 防水 and 管 counts as 防水材料.
 * The last pattern takes whatever non-empty name is left, so the lookup below relies on the line
 * having a material name.
 */
const categories: [name: string, goods: RegExp][] = [
  ['钢材', /钢筋|型材|伸缩缝/],
  ['防水材料', /防水|密封/],
  ['管材管件', /管/],
  ['砌体及其他材料', /./],
]
const node = (name: string) => ({ id: idOf(`material category ${name}`), name })
const categoryOf = (line: Row) => node(categories.find(([, goods]) => goods.test(text(line.material)))![0])
const costAccount = { costAccountId: idOf('cost account 材料费'), costAccount: '直接材料费' }

/**
 * Both ids go into the key, so the same material in two projects makes two stocks. Reversals in
 * receipts.ts must build their ids here too, or inStock would not find them.
 */
export const stockIdOf = (projectId: unknown, materialId: unknown) =>
  idOf(`stock ${text(projectId)} ${text(materialId)}`)

/** What the completed receipts have brought into each project's store. */
function stocks(context: Context): Row[] {
  const lines = completed(context, material.receipts).flatMap((receipt) =>
    rowsOf(receipt.details).map((line) => ({
      ...ofProject(receipt),
      ...article(line),
      stockId: stockIdOf(receipt.projectId, line.materialId),
      price: line.priceTax,
      number: line.number,
    })),
  )
  // Several receipts of one material become a single row. Only the number is summed; the price and
  // the other fields come from the first line, so 30 at 3500 and 20 at 3600 give 50 at 3500.
  return [...groupBy(lines, ({ stockId }) => stockId).values()].map((same) => ({
    ...same[0],
    number: sum(same, 'number').toString(),
  }))
}

/** What lies in a store now, the document `except` aside. */
export function inStock(context: Context, stockId: unknown, except?: unknown): string {
  const came = decimal(stocks(context).find((stock) => stock.stockId === stockId)?.number)
  // Starts from receipts plus returns and takes off one outflow after another: 100 received, 5
  // returned, 2 reversed and 30 issued leave 73. The exception reaches only the outflows, as the
  // callers here that pass one are asking about a document that takes from the store.
  const rest = Object.entries(outflows).reduce(
    (left, [base, quantity]) => left.minus(booked(context, base, quantity, { stockId }, except)),
    came.plus(booked(context, returns, 'currReturnStock', { stockId })),
  )
  return notBelowZero(rest)
}

/** Issues, returns, transfers, stock taking, and what is given up. */
export function installStock(context: Context): void {
  const { route, table, refine, sample, seed } = context

  /** A share of the stock of one category, from the store of the sample's project. */
  function drawn(document: Row, i: number, quantity: string, share: number) {
    const all = stocks(context)
    const first = nthFor(document, all, i)
    // Keeps to the project and category of the picked stock. That stock passes its own filter, so
    // there is at least one line, which the callers reading details[0] depend on. The share grows
    // with i % 3: 0.03 becomes 0.03, 0.0375 or 0.045.
    const details = all
      .filter((stock) => stock.projectId === first.projectId && categoryOf(stock).id === categoryOf(first).id)
      .map((stock, n): Row => ({
        id: idOf(`drawn ${text(document.id)} ${n}`),
        ...article(stock),
        ...pick(stock, ['stockId', 'price']),
        stockNumber: stock.number,
        [quantity]: partOf(stock.number, share * (1 + (i % 3) / 4), placesOf(stock)).toString(),
        remark: '',
      }))
    return { ...ofProject(first), details }
  }

  sample(issues, { values: { enableProject: ['1', '1', '0'], amortize: ['1'] } })
  refine(issues, (issue, i) => {
    const { details, ...project } = drawn(issue, i, 'outStockNumber', 0.03)
    // The first line can speak for the whole issue because drawn never mixes categories.
    const { id: materialCategoryId, name: materialCategory } = categoryOf(details[0])
    return {
      ...project,
      ...costAccount,
      materialCategoryId,
      materialCategory,
      outStockCode: issue.billCode,
      billCode: undefined,
      ognName: issue.enableProject === '0' ? '' : '江州安泰建筑劳务有限公司',
      deliveryAmount: money(worth(details, 'outStockNumber', 'price')),
      details: details.map((line) => ({ ...line, outStockMoney: money(worth([line], 'outStockNumber', 'price')) })),
    }
  })
  // The document named by mainId is left out of the sum, so an issue being edited does not reduce
  // its own limit.
  route(`GET ${issues}/getAllowOutStockNum`, ({ query: { stockIds, mainId } }) =>
    list(stockIds).map((stockId) => ({ stockId, allowOutStockNum: inStock(context, stockId, mainId) })),
  )

  sample(returns, {
    values: {
      returnStockType: ['0', '1', '0', '2'],
      returnStockReason: ['本段施工完毕，余料退回', '外观有损伤，退库待换', '领用过量', '设计变更，暂不使用'],
    },
  })
  refine(returns, (back, i) => {
    const issue = nthFor(back, completed(context, issues), i)
    // Takes about 6 percent of each issued line at the price it was issued at. The
    // outStockDetailId is what the limit below adds up by.
    const details = rowsOf(issue.details).map((line) => ({
      ...article(line),
      ...pick(line, ['stockId', 'price']),
      outStockDetailId: line.id,
      currReturnStock: partOf(line.outStockNumber, 0.06, placesOf(line)).toString(),
    }))
    // Sorted as text, the later of the two days comes second, so a return is never dated before
    // its issue.
    return {
      ...ofProject(issue),
      billDate: [dayOf(back), dayOf(issue)].sort()[1],
      returnUser: issue.reaper,
      returnStockAmount: money(worth(details, 'currReturnStock', 'price')),
      details,
    }
  })
  route(`POST ${returns}/getAllowReturnStockNum`, ({ body }) =>
    rowsOf(record(body).details).map(({ outStockDetailId }) => {
      const issued = linesOf(table(issues).rows).find(({ id }) => id === outStockDetailId)
      // Other returns against the same issue line are taken off what was issued: 40 issued and 3
      // returned elsewhere allow 37.
      const others = booked(context, returns, 'currReturnStock', { outStockDetailId }, record(body).mainId)
      return { outStockDetailId, allowReturnNum: notBelowZero(decimal(issued?.outStockNumber).minus(others)) }
    }),
  )

  const side = (name: 'in' | 'out', project: Row) => ({
    [`${name}ProjectId`]: project.id,
    [`${name}ProjectCode`]: project.projectCode,
    [`${name}ProjectName`]: project.projectAbbreviation,
    [`${name}ProjectDepartmentId`]: project.projectDepartmentId,
    [`${name}ProjectDepartment`]: project.projectDepartment,
  })
  refine(transfersOut, (transfer, i) => {
    const { details, projectId } = drawn(transfer, i, 'currAllotNumber', 0.004) as Row & { details: Row[] }
    // The receiving project must differ from the sending one and be in state '2'. The index wraps
    // around this list, so at least one such project has to exist.
    const others = table(projectBase).rows.filter(({ id, state }) => id !== projectId && state === '2')
    return {
      ...side('out', projectOf(table, { projectId })),
      ...side('in', others[i % others.length]),
      ...costAccount,
      sender: transfer.createUser,
      transferAmount: money(worth(details, 'currAllotNumber', 'price')),
      details: details.map((line) => ({ ...line, currAllotPrice: line.price })),
    }
  })
  route(`GET ${transfersOut}/getAllowOutStockNum`, ({ query: { stockIds, mainId } }) =>
    list(stockIds).map((stockId) => {
      // If 20 were declared idle and other transfers took 5, allowAdjustNum is 15. Without a
      // declaration both answers are the plain stock.
      const idle = booked(context, declarations, 'adjustNumber', { stockId })
      const rest = inStock(context, stockId, mainId)
      const gone = booked(context, transfersOut, 'currAllotNumber', { stockId }, mainId)
      // Of a stock that was declared idle only that much is free
      return { stockId, allowOutStockNum: rest, allowAdjustNum: idle.gt(0) ? notBelowZero(idle.minus(gone)) : rest }
    }),
  )
  refine(transfersIn, (transfer, i) => {
    const sent = nthFor(transfer, completed(context, transfersOut), i)
    // Chosen by prefix, so a field added to side for the outgoing transfer is carried over to the
    // incoming one without a change here.
    const repeated = Object.keys(sent).filter((key) => /^(in|out)Project|^costAccount/.test(key))
    return {
      ...pick(sent, [...repeated, 'sender', 'reaper', 'transferAmount', 'details']),
      billDate: [dayOf(transfer), dayOf(sent)].sort()[1],
      allotOutStockCode: sent.billCode,
    }
  })

  refine(counts, (count, i) => {
    const { details, ...project } = drawn(count, i, 'stockRoomNumber', 0.3)
    // Both figures are shares of the stock room's number, not of the whole stock: 30 in the stock
    // room give about 15 and 3.
    const elsewhere = ({ stockRoomNumber }: Row) => ({
      sceneNumber: partOf(stockRoomNumber, 0.5).toString(),
      twoSceneNumber: partOf(stockRoomNumber, 0.1).toString(),
    })
    return { ...project, details: details.map((line) => ({ ...line, ...elsewhere(line) })) }
  })

  refine(declarations, (declaration, i) => {
    const idle: Row = drawn(declaration, i, 'adjustNumber', 0.07)
    return { ...idle, projectDepartment: projectOf(table, idle).projectDepartment }
  })
  seed('/material/PmStockAccount', () =>
    stocks(context).flatMap(({ stockId, ...stock }) => {
      // Takes the completed declarations as running from newest to oldest: the head is the latest
      // and the tail's last entry the first. With a single declaration both are the same one, and
      // the update fields stay null.
      const [latest, ...earlier] = completed(context, declarations).filter(({ details }) =>
        rowsOf(details).some((line) => line.stockId === stockId),
      )
      // An empty array vanishes in flatMap, so a stock that was never declared idle gets no
      // account row.
      if (!latest) return []
      const first = earlier.at(-1) ?? latest
      // The quantity declared comes from the latest declaration alone, not from a sum, while the
      // creation fields come from the first.
      return {
        ...stock,
        id: stockId,
        projectDepartmentFullId: projectOf(table, stock).projectDepartmentFullId,
        number: inStock(context, stockId),
        adjustNumber: linesOf([latest]).find((line) => line.stockId === stockId)?.adjustNumber,
        createTime: first.createTime,
        createIdeaUser: first.createUser,
        createIdeaTime: first.updateTime,
        updateIdeaUser: earlier.length ? latest.createUser : null,
        updateIdeaTime: earlier.length ? latest.updateTime : null,
      }
    }),
  )

  sample(disposals, { values: { recoverUnit: ['江州恒源再生资源有限公司', '江州绿环物资回收有限公司'] } })
  refine(disposals, (disposal, i) => {
    const { details, ...project } = drawn(disposal, i, 'adjustNumber', 0.008)
    const { id: materialTypeId, name: materialType } = categoryOf(details[0])
    // Valued at 45 percent of the receipt price, so goods worth 1000 bring 450.
    const amount = money(worth(details, 'adjustNumber', 'price').times(0.45))
    return { ...project, ...costAccount, materialTypeId, materialType, amount, details }
  })
  // Only the root, asked for as '-1', has children. Their ids come from node, as do the category
  // ids on issues and disposals, so the two match.
  route('GET /material/pmbamidicttype/tree', ({ query }) =>
    text(query.parentId) === '-1' ? categories.map(([name]) => node(name)) : [],
  )
}
