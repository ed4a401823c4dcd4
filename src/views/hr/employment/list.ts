import { filteredBy } from '@/bill/rules'

interface Own<K> {
  /** title and subtitle */
  card: [K, K]
  tags?: K[]
  /** searched besides the creator and the time of creation */
  smartNames: K[]
  /** the coded columns of its `filterTypes` */
  coded?: string[]
}

export function employmentList<const K extends string>({ card, tags, smartNames, coded = ['billStateId'] }: Own<K>) {
  type Key = K | 'createUser' | 'createTime'
  const lines: [Key, Key][] = [
    [card[0], 'createTime'],
    [card[1], 'createUser'],
  ]
  const searched: Key[] = [...smartNames, 'createUser', 'createTime']
  const filterTypes = filteredBy(...coded)
  return { pageSize: 10, smartNames: searched, filterTypes, card: lines, tags }
}

/** The list of a document about one employee's labour contract. */
export const contractList = <const K extends string>(smartNames: K[], coded: string[]) =>
  employmentList<K | 'person' | 'posFullName' | 'attributeId' | 'contractType' | 'termOfContract'>({
    card: ['person', 'posFullName'],
    tags: ['attributeId', 'contractType', 'termOfContract'],
    smartNames: ['person', ...smartNames],
    coded,
  })
