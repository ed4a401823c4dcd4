import { sameNode } from '@/util/states'
import { columnsIn } from '../columns'
import { linesIn, lineSettings, type Draft } from './draft'
import { lacks, type Errors } from './findErrors'
import type { BillRights } from './useBillRights'

/** The same errors; those of fields that came empty and cannot be filled in here also say what to do. */
export function withWayOut(errors: Errors, { bill, columns, dataForm }: Draft, rights: BillRights): Errors {
  function isStuck(place: string): boolean {
    const [key = '', index, name] = place.split('.')
    const column = columns.find((one) => one.key === key)
    if (!column) return false
    const { add, required } = lineSettings(bill, key)
    if (!name) {
      const locked = rights.isReadOnly(key) || (column.kind.is === 'lines' && !add)
      return locked && lacks(dataForm.value, column, bill.form?.required, columns)
    }
    const cells = columnsIn(column.kind)
    const cell = cells.find((one) => one.key === name)!
    const line = linesIn(dataForm.value, key)[Number(index)]!
    return !rights.isTyped(key, cell, line) && lacks(line, cell, required, cells)
  }

  const stuck = Object.keys(errors).filter(isStuck)
  // What its author has yet to pick may bring the rest along
  if (rights.editable.value && stuck.length < Object.keys(errors).length) return errors
  const sendsBack = rights.holdsTask.value && !sameNode(rights.at().node, 'userTask1')
  const words = `此处不能填写，请在网页端补填${sendsBack ? '，或回退单据' : ''}`
  return { ...errors, ...Object.fromEntries(stuck.map((place) => [place, `${errors[place]}\n${words}`])) }
}
