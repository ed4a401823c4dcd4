import { sameNode } from '@/util/states'
import { columnsIn, type Column } from '../columns'
import type { Query } from '../define'
import { linesIn, lineSettings, type Draft } from './draft'
import { lacks, type Errors } from './findErrors'
import type { BillRights } from './useBillRights'

/** A choice that came without its id or code still shows its name, and so does not look empty. */
const showsName = (record: Query, { key, kind }: Column): boolean =>
  Boolean(kind.is === 'pick' ? record[key] : 'name' in kind && kind.name && record[kind.name])

/** The same errors; those of empty fields that cannot be filled in here, or that look filled, also say what to do. */
export function withWayOut(errors: Errors, { bill, columns, dataForm }: Draft, rights: BillRights): Errors {
  /** Nothing where the error is not that of an empty field. */
  function gapAt(place: string): { locked: boolean; named: boolean } | undefined {
    const [key = '', index, name] = place.split('.')
    const column = columns.find((one) => one.key === key)
    if (!column) return undefined
    const { add, required } = lineSettings(bill, key)
    if (!name) {
      if (!lacks(dataForm.value, column, bill.form?.required, columns)) return undefined
      const locked = rights.isReadOnly(key) || (column.kind.is === 'lines' && !add)
      return { locked, named: showsName(dataForm.value, column) }
    }
    const cells = columnsIn(column.kind)
    const cell = cells.find((one) => one.key === name)!
    const line = linesIn(dataForm.value, key)[Number(index)]!
    if (!lacks(line, cell, required, cells)) return undefined
    return { locked: !rights.isTyped(key, cell, line), named: showsName(line, cell) }
  }

  const found = Object.entries(errors).map(([place, says]) => ({ place, says, ...gapAt(place) }))
  // What its author has yet to pick may bring the rest along
  const isStuck = !rights.editable.value || found.every(({ locked }) => locked)
  const sendsBack = rights.holdsTask.value && !sameNode(rights.at().node, 'userTask1')
  const elsewhere = `此处不能填写，请在网页端补填${sendsBack ? '，或回退单据' : ''}`
  return Object.fromEntries(
    found.map(({ place, says, locked, named }) => {
      const words = locked ? isStuck && elsewhere : named && '请重新选择'
      return [place, words ? `${says}\n${words}` : says]
    }),
  )
}
