/*
 * Fills machine visas and the settlements that pay for them. A visa takes its supplier and project
 * from the first busy rental contract and its work from a list in turn. A settlement then looks
 * among the completed visas for one created since the settlement before, and makes one up from the
 * first completed visa if it finds none. Its single detail line and its money come from that visa.
 */
import dayjs from 'dayjs'
import { money, sum } from '../../core/amounts'
import type { Context } from '../../core/context'
import { dayOf, isCompleted } from '../../core/documents'
import { pick, text } from '../../core/http'
import { idOf } from '../../core/store'
import { authorOf } from '../../services/masterData/completed'
import { ledgerOf } from './ledger'

const visas = '/pmba/PmBaMechanicalVisa'
const settlements = '/pmba/PmBaMechanicalSettlement'
const works: [content: string, price: number][] = [
  ['25 吨汽车吊配合钢筋卸车，2 个台班', 3600],
  ['挖掘机清理基坑边坡浮土，3 个台班', 5400],
  ['装载机平整材料堆场，1.5 个台班', 2100],
  ['50 吨汽车吊吊装设备基础预埋件，2 个台班', 7200],
  ['叉车二次倒运周转材料，4 个台班', 3200],
]
const ofSupplier = ['projectId', 'projectName', 'supplierId', 'supplier', 'creditCode']

/** Machines are signed for shift by shift, and settled with their lessor from time to time. */
export function installMachinery(context: Context): void {
  const { table, refine } = context
  const { busy } = ledgerOf(context)

  refine(visas, (row, i) => {
    const [lessor] = busy('PmBaRentcontract')
    const [visaContent, price] = works[i % works.length]
    const signed = dayOf(row)
    const leader = authorOf(context, 'liguodong')
    return {
      ...pick(lessor, [...ofSupplier, 'supplierManager']),
      billDate: signed,
      costType: '3',
      money: money(price),
      visaContent,
      signPerson: row.createUser,
      signDate: signed,
      dispatchManagerId: leader.createUserId,
      dispatchManager: leader.createUser,
      signDeptId: row.createDptId,
      signDept: row.createDpt,
    }
  })

  /** Each settles a week's visa: the last one since the settlement before, or one that was signed on paper. */
  refine(settlements, (row, i) => {
    // The next row is taken as the earlier settlement, so the table has to run from the latest to
    // the oldest.
    const since = text(table(settlements).rows[i + 1]?.createTime)
    const completed = table(visas).rows.filter(isCompleted)
    const signed = dayjs(text(row.createTime)).subtract(1, 'day')
    const [visaContent, price] = works[i % works.length]
    // The window includes its start and excludes its end, so two neighbouring settlements don't
    // match the same visa. A made-up visa keeps the supplier and signers of the first completed
    // one but has its own code, work and price, and is dated a day before the settlement.
    const visa = completed.find(
      ({ createTime }) => text(createTime) >= since && text(createTime) < text(row.createTime),
    ) ?? {
      ...completed[0],
      billCode: `JX${signed.format('YYYYMMDD')}01`,
      signDate: signed.format('YYYY-MM-DD'),
      money: money(price),
      visaContent,
    }
    const details = [
      {
        ...pick(visa, [
          'signPerson',
          'signDate',
          'dispatchManager',
          'supplierManager',
          'visaContent',
          'costType',
          'signDept',
        ]),
        id: idOf(`${row.id} ${visa.id}`),
        subBillCode: visa.billCode,
        visaMoney: visa.money,
        settleMoney: visa.money,
      },
    ]
    // The period is seven days with both ends: a visa signed on the 10th covers the 4th to the
    // 10th.
    return {
      ...pick(visa, ofSupplier),
      billDate: dayOf(row),
      settleStartDate: dayjs(text(visa.signDate)).subtract(6, 'day').format('YYYY-MM-DD'),
      settleEndDate: visa.signDate,
      money: money(sum(details, 'settleMoney')),
      details,
    }
  })
}
