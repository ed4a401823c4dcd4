/** The end of a contract before its time. */
import type { Form, List, RecordOf } from '@/bill/define'
import { date, files, fillable, long, shown } from '@/bill/kinds'
import { filteredBy, withoutApproval } from '@/bill/rules'
import { invoice, listWith, named } from './fields'

/**
 * Only the label of the other party varies; the key is `facilitator` either way, which lets one
 * `list` and one `form` serve both.
 */
export const stopped = (party: string) => ({ ...named, facilitator: fillable(shown(party)) })
export const stopping = {
  ...invoice,
  stopDate: date('终止时间'),
  stopReason: long('终止原因'),
  attachment: files('附件'),
}
/**
 * Derived from the fields themselves, so that `list` and `form` below are checked against any
 * change to them.
 */
type Stop = RecordOf<ReturnType<typeof stopped> & typeof stopping>

export const list = {
  ...listWith('facilitator'),
  smartNames: ['contractName', 'facilitator', 'createUser', 'createTime'],
  filterTypes: filteredBy('contractTypeId', 'billTypeId', 'billStateId'),
} satisfies List<Stop>

/**
 * Of the `invoice` fields only `billDate` is required here.
 */
export const form = {
  returned: true,
  required: ['attachment', 'billDate', 'contractName', 'stopDate', 'stopReason'],
  dated: withoutApproval,
} satisfies Form<Stop>
