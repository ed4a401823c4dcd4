/** The states of a document: their class names and words. */
export const states: Record<string, { name: string; text: string }> = {
  0: { name: 'edited', text: '编辑中' },
  1: { name: 'processing', text: '处理中' },
  2: { name: 'cease', text: '已暂停' },
  3: { name: 'stoping', text: '已终止' },
  4: { name: 'completed', text: '已完成' },
}

export const EDITING = '0'
export const PROCESSING = '1'
export const COMPLETED = '4'

/** For records of a form and of the server alike: the latter may hold a number. */
export const hasState = (record: object, key: string, state: string): boolean =>
  String((record as Record<string, unknown>)[key]) === state

/** Processes spell the keys of their nodes as they like. */
export const sameNode = (a: string | undefined, b: string): boolean => a?.toLowerCase() === b.toLowerCase()

/** A state stands in a record as its code and as its word. */
export const inState = (key: string, state: string) => ({ [key]: state, [key.replace('Id', '')]: states[state]!.text })
