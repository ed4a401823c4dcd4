import { CHOOSE_AGAIN } from '@/util/prompt'
import { sameNode } from '@/util/states'
import { columnsIn, type Column } from '../columns'
import type { Query } from '../define'
import { linesIn, lineSettings, type Draft } from './draft'
import { lacks, type Errors } from './findErrors'
import type { BillRights } from './useBillRights'

/** A choice that lacks its id, its code or its label still shows something, and so does not look empty. */
const showsName = (record: Query, { key, kind }: Column): boolean =>
  Boolean(kind.is === 'pick' ? record[key] : 'name' in kind && kind.name && (record[key] || record[kind.name]))

interface Gap {
  locked: boolean
  /** it looks filled in */
  named?: boolean
  /** it is filled in, and was refused */
  wrong?: boolean
}

/** The same errors; those of fields that cannot be filled in here, or that look filled, also say what to do. */
export function withWayOut(errors: Errors, { bill, columns, dataForm }: Draft, rights: BillRights): Errors {
  const isTypedAny = ({ key, kind }: Column): boolean =>
    kind.is === 'lines' &&
    linesIn(dataForm.value, key).some((line) => columnsIn(kind).some((cell) => rights.isTyped(key, cell, line)))

  function gapAt(place: string): Gap | undefined {
    const [key = '', index, name] = place.split('.')
    const column = columns.find((one) => one.key === key)
    if (!column) return undefined
    const { add, required } = lineSettings(bill, key)
    if (!name) {
      const locked = rights.isReadOnly(key) || (column.kind.is === 'lines' && !add)
      if (lacks(dataForm.value, column, bill.form?.required, columns))
        return { locked, named: showsName(dataForm.value, column) }
      return { locked: locked && !isTypedAny(column), wrong: true }
    }
    const cells = columnsIn(column.kind)
    const cell = cells.find((one) => one.key === name)!
    const line = linesIn(dataForm.value, key)[Number(index)]!
    const lacking = lacks(line, cell, required, cells)
    return { locked: !rights.isTyped(key, cell, line), named: lacking && showsName(line, cell), wrong: !lacking }
  }

  const found = Object.entries(errors).map(([place, says]) => ({ place, says, ...gapAt(place) }))
  // What its author has yet to pick may bring the rest along
  const isStuck = !rights.editable.value || found.every(({ locked }) => locked)
  const sendsBack = rights.holdsTask.value && !sameNode(rights.at().node, 'userTask1')
  const elsewhere = (verb: string, there: string) =>
    `此处不能${verb}，请在网页端${there}${sendsBack ? '，或回退单据' : ''}`
  return Object.fromEntries(
    found.map(({ place, says, locked, named, wrong }) => {
      const way = wrong && says !== CHOOSE_AGAIN ? elsewhere('修改', '修改') : elsewhere('填写', '补填')
      const words = locked ? isStuck && way : named && CHOOSE_AGAIN
      return [place, !words ? says : says === CHOOSE_AGAIN ? words : `${says}\n${words}`]
    }),
  )
}
