/*
 * Writes the sentence that invites to a meeting, with the code of its format turned into a label.
 */
import { labelOf, remote } from '@/api/admin/dict'
import { filled } from '@/util/text'

export interface Meeting {
  hostPerson: string
  room: string
  /** a code of "t_or_f" */
  format: string
  start: string
  end: string
}

export async function invitation({ hostPerson, room, format, start, end }: Meeting): Promise<string> {
  // If the dictionary cannot be loaded, the invitation is still written, from an empty list.
  const formats = await remote('t_or_f').catch(() => [])
  return filled`请您准时参加${hostPerson}于${room}主持的${labelOf(formats, format)}，预计${start}开始，${end}结束。`
}
