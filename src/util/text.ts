/** Writes a text in which an absent value leaves a gap, never the word "null". */
export const filled = (texts: TemplateStringsArray, ...values: unknown[]): string =>
  String.raw({ raw: texts }, ...values.map((value) => value ?? ''))

/** Ids and codes come as numbers or as texts: 1 is "1". What is absent is as good as empty. */
export const sameCode = (a: unknown, b: unknown): boolean => String(a ?? '') === String(b ?? '')

/** A record that holds only texts, as its type promises it. */
export const inTexts = <T extends object>(record: T): T =>
  Object.fromEntries(
    Object.entries(record).map(([key, value]) => [key, typeof value === 'number' ? String(value) : value]),
  ) as T

/** The record or list in a JSON text from outside; nothing when there is none. */
export function readJson<T extends object>(text = ''): T | undefined {
  try {
    const value: unknown = JSON.parse(text)
    return typeof value === 'object' && value ? (value as T) : undefined
  } catch {
    return undefined
  }
}
