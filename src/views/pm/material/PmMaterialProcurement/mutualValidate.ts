import type { Amount } from '@/bill/define'
import { exactSum } from '@/util/money'
import { isBeyond } from '../caps'

interface Line {
  materialId: string
  aspect: string
  number: Amount
  allowOrderMaxNum?: Amount | null
}

/** The rules between the lines of an order: true, or what is wrong. */
export function mutualValidate(lines: Line[]): true | string {
  // A line that is too much by itself is refused in words of its own
  if (lines.some(({ number, allowOrderMaxNum }) => isBeyond(number, allowOrderMaxNum))) return true

  const kinds = lines
    .filter(({ aspect }) => aspect)
    .map(({ materialId, aspect }) => JSON.stringify([materialId, aspect]))
  if (new Set(kinds).size < kinds.length) return '同一物资的材料特征不能重复'

  const sums = new Map<string, string>()
  for (const { materialId, number, allowOrderMaxNum } of lines) {
    sums.set(materialId, exactSum(sums.get(materialId), number))
    if (isBeyond(sums.get(materialId), allowOrderMaxNum)) return '同一物资的采购数量合计不能大于合同采购量'
  }
  return true
}
