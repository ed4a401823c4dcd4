/** How official documents are classified, sent or received. */
import { getDocumentTypes } from '@/api/oa/oadictreference'
import type { BillRecord } from '@/api/types'
import type { Field, List } from '@/bill/define'
import { asEntries, code, options } from '@/bill/kinds'
import { unfiltered, urgency } from './fields'

/**
 * The choices are asked from the server and `asEntries` shapes the answer, unlike `level` below,
 * which names its code list.
 */
export const documentType = (label: string): Field => options(label, async () => asEntries(await getDocumentTypes()))

export const classification = {
  urgency: unfiltered(urgency('缓急程度')),
  level: unfiltered(code('密级', 'oa_document_leave')),
}

/**
 * `satisfies` checks the card against a record with `title` and `dept`, yet keeps the literal type
 * for whoever spreads it.
 */
export const documentList = {
  pageSize: 10,
  card: [
    ['title', 'createTime'],
    ['dept', 'createUser'],
  ],
} satisfies Partial<List<BillRecord & { title: string; dept: string }>>
