import { getFiles } from '@/api/admin/file'
import { toAttachment, type Attachment } from '@/components/files/attachment'

interface Fact {
  icon?: string
  text?: string
}

/** A piece of an article with a heading of its own, such as one of several posts. */
interface Piece {
  title: string
  /** markup, at the right of the heading */
  aside?: string
  tags?: string[]
  facts?: [label: string, text: string][]
}

/** A neighbour to which the reader can step. */
export interface Step<K> {
  title: string
  key: K
}

/** Something that the firm announces, as one reads it. */
export interface Article<K = string> {
  title: string
  facts?: Fact[]
  /** markup */
  body?: string
  text?: string
  note?: string
  pieces?: Piece[]
  /** null when they did not come */
  files?: Attachment[] | null
  previous?: Step<K>
  next?: Step<K>
}

export const timeAndPerson = (time?: string, person?: string): Fact[] => [
  { icon: 'i-clock', text: time?.slice(0, '2026-01-01 08:00'.length) },
  { icon: 'i-person', text: person },
]

export const neighbour = (record?: { id: string; title: string } | null): Step<string> | undefined =>
  record?.title ? { title: record.title, key: record.id } : undefined

/** An article whose files cannot be had is still worth reading. */
export const filesOf = (ids?: string | null): Promise<Attachment[] | null> =>
  getFiles(ids).then(
    (files) => files.map(toAttachment),
    () => null,
  )
