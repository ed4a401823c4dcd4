import type { Query } from '@/util/query'
import { getPage } from '../client'

/** A loan or reallocation between projects, with what has been moved under it so far. */
export interface TransferBill {
  id: string
  billCode: string
  applicationAmount: string | number
  receivedAmount: string | number
  repaidAmount: string | number
}

const transferBills = '/fi/FiProjectTransfer/getProjectTransferBillList'
/** How a picker asks for them. */
export const listed = { api: transferBills, searchedAs: 'billCode' }

export const findTransferBill = async (query: Query): Promise<TransferBill | undefined> =>
  (await getPage<TransferBill>(transferBills, { current: '1', size: '10', ...query })).records[0]
