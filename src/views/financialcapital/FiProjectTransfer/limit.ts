import { findTransferBill, type TransferBill } from '@/api/fi/transferBills'
import type { Amount } from '@/bill/define'
import { isDraft } from '@/bill/rules'
import { isMore, totalAmount } from '@/util/money'

const INCOMING = '1'
export const OUTGOING = '2'

/** What has been moved so far, and what it may reach together with this transfer. */
type Bound = [moved: keyof TransferBill, most: keyof TransferBill]
const lent: Bound = ['receivedAmount', 'applicationAmount']
const repaid: Bound = ['repaidAmount', 'receivedAmount']

/** By transfer type and expense type. */
const limits: Record<string, Record<string, [Bound, says: string]>> = {
  [INCOMING]: {
    101: [lent, '累计收到金额 + 本次申请金额不能大于申请金额'],
    102: [lent, '累计收到金额 + 本次转账金额不能大于申请金额'],
    103: [repaid, '已还金额 + 本次转账金额不能大于累计已收金额'],
    104: [repaid, '已还金额 + 本次转出金额不能大于累计已收金额'],
  },
  [OUTGOING]: {
    201: [lent, '本次转账金额 + 累计已收金额 不能大于申请金额'],
    202: [repaid, '已还金额 + 本次转账金额不能大于累计已收金额'],
    203: [repaid, '已还金额 + 本次转账金额不能大于累计已收金额'],
    204: [lent, '本次转账金额 + 累计转出金额不能大于申请金额'],
  },
}

export interface Transfer {
  billStateId: string
  projectId: string
  transferType: string
  expenseType: string
  allocationBillCode: string
  transferAmount: Amount
}

type Kind = Pick<Transfer, 'transferType' | 'expenseType'>
const limitOf = ({ transferType, expenseType }: Kind) => limits[transferType]?.[expenseType]
export const isLimited = (transfer: Kind): boolean => limitOf(transfer) !== undefined

/**
 * The document is read at the check, so it is the one that the transfer names now. In approval nobody can name another
 * one, so there a document that is not listed is left to the server.
 */
export async function validateAmount(transfer: Transfer): Promise<string | undefined> {
  const { projectId, expenseType, allocationBillCode: billCode, transferAmount } = transfer
  const limit = limitOf(transfer)
  if (!limit) return undefined
  const referred = projectId ? await findTransferBill({ expenseType, projectId, billCode }) : undefined
  if (!referred) return isDraft(transfer) ? '没有找到该单号对应的单据，请核对单号' : undefined
  const [[moved, most], says] = limit
  return isMore(totalAmount([referred[moved], transferAmount]), referred[most]) ? says : undefined
}
