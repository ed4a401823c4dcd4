import type { Figure, NameValue } from '@/api/mdb/kanban'
import type { Chart } from '@/components/chart/chart'

export const TILE_HUES = {
  color_b: 'blue',
  color_p: 'violet',
  color_g: 'teal',
  color_o: 'orange',
  color_r: 'red',
  color_k: 'ink',
  color_q: 'blue',
  color_gr: 'green',
}

export interface StatTile {
  /** shown as it is; a missing figure leaves the tile blank */
  num: Figure | undefined
  name: string
  color: keyof typeof TILE_HUES
  /** a starting value, not a figure of the server */
  idle?: boolean
}

export type Block =
  | { heading: string }
  | { tiles: StatTile[] }
  | { chart: Chart }
  | { mapList: NameValue[]; tabsTitle: string }
  | { rows: NameValue[] }
  | { rankings: Record<string, NameValue[]> }

/** One answer of the server, or a part of it, and how the call stands. */
export interface Feed<T> {
  /** Nothing until there is an answer, and when the answer lacks this part. */
  value(): T | undefined
  state(): 'unasked' | 'waiting' | 'failed' | 'answered'
  /** why it failed; empty when no answer came */
  failure(): string | undefined
  retry(): Promise<void>
  map<U>(take: (answer: T) => U | undefined): Feed<U>
}

/** What waits, fails and is filled as one. */
export interface Pane {
  /** its tab, where a section has several */
  name?: string
  feeds: Feed<unknown>[]
  blocks(): Block[]
}

/** A card of a board. */
export interface Section {
  title?: string
  /** behind "更多>" */
  more?: () => void
  panes: Pane[]
}

/** Sends a call whenever the board loads. It is given the project's id, and what it answered for that project before. */
export type Ask = <T>(call: (projectId: string, before?: T) => Promise<T>) => Feed<T>

/** A board is its calls, in the order in which they go out, and the sections that they fill. */
export type Board = (ask: Ask) => Section[]

export const pane = <T>(feed: Feed<T>, blocks: (value: T | undefined) => Block[], name?: string): Pane => ({
  name,
  feeds: [feed],
  blocks: () => blocks(feed.value()),
})
