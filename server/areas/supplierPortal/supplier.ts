import type { Context } from '../../core/context'
import { writtenBy } from '../../core/entities'
import { Failure, pick, type Call, type Row } from '../../core/http'
import { page, selectRows } from '../../core/query'
import type { Stored } from '../../core/store'
import { SUPPLIER } from '../../services/accounts/data'
import { payContracts, supplierBase } from '../../services/masterData/index'
import { supplierCreditCode } from '../../services/organisation/data'
import { readOrganisation } from '../../services/organisation/index'

export const FIRM = '江州云岳建设集团有限公司'

/** What a record repeats of its contract, so that it is its supplier's. */
export const ofContract = (contract: Row): Row =>
  pick(contract, ['projectId', 'projectName', 'contractName', 'contractCode', 'contractTypeId', 'creditCode'])

export function portalOf(context: Context) {
  const { route, table } = context
  const contracts = (): Stored[] => payContracts(table)

  return {
    contracts,
    /** of the demo account's firm, unless another is named */
    hisContracts: (code: unknown = supplierCreditCode) => contracts().filter(({ creditCode }) => creditCode === code),
    /** A record names its supplier by his credit code or by his entry in the register. */
    isHis({ user }: Call): (row: Row) => boolean {
      const supplier = table(supplierBase).find(({ creditCode }) => creditCode === user?.creditCode)
      const names: unknown[] = supplier ? [supplier.id, supplier.creditCode] : []
      return (row) => names.includes(row.creditCode || row.supplierId || row.targetId)
    },
    /** The demo account as the author of a record. */
    writtenByHim(): Row {
      const { members, postOf } = readOrganisation(context)
      const member = members().find(({ username }) => username === SUPPLIER)
      return { ...(member && writtenBy(postOf(member))), creditCode: supplierCreditCode }
    },
    /** The portal's two reading calls, over the rows that the asking supplier may see. */
    serve(entity: string, rowsFor: (call: Call) => Row[]): void {
      route(`GET /supplier/${entity}/page`, (call) => page(selectRows(rowsFor(call), call.query), call.query))
      route(`GET /supplier/${entity}/:id`, (call) => {
        const found = rowsFor(call).find(({ id }) => id === call.params.id)
        if (!found) throw new Failure('数据不存在或已被删除')
        return found
      })
    },
  }
}
