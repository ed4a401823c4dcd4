/** Fields that the documents of office administration share. */
import type { Entry, Field } from '@/bill/define'
import { code, reworked } from '@/bill/kinds'

export const urgency = (label: string): Field => code(label, 'oa_document_urgency')

/** All entries of its dictionary, in a form that otherwise asks only for those in use. */
export const unfiltered = (field: Field): Field => reworked(field, { query: { operateType: undefined } })

export const reminders: Entry[] = [
  { value: '1', label: '5分钟前' },
  { value: '2', label: '15分钟前' },
  { value: '3', label: '1小时前' },
  { value: '4', label: '1天前' },
]
