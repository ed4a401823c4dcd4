/*
 * Files completed contracts in a ledger per family, where an original and its adjustments merge
 * into one row.
 */
import type { Context } from '../../core/context'
import { text } from '../../core/http'
import { idOf } from '../../core/store'
import { contractFamilies } from '../../services/masterData/data'
import { projectOf, supplierBase } from '../../services/masterData/index'

/** A contract enters its ledger once it is approved, and again with each of its changes. */
export function installSigned({ table, onCompleted }: Context): void {
  for (const entity of contractFamilies)
    for (const stage of ['', 'Adjust'])
      onCompleted(`/pmba/${entity}${stage}`, (document) => {
        const ledger = table(`/pmba/${entity}Final`)
        // An adjustment names its ledger row by contractId; the original derives that id from its
        // own.
        const id = stage ? text(document.contractId) : idOf(`contract ${document.id}`)
        // Later spreads win: defaults, stored row, document, and last the ledger's id, which the
        // document's must not replace.
        ledger.put({
          changeNumber: '0',
          versionNumber: 'V1.0',
          manage: projectOf(table, document).manage,
          creditCode: table(supplierBase).get(text(document.supplierId))?.creditCode,
          ...ledger.get(id),
          ...document,
          id,
          contractId: id,
        })
      })
}
