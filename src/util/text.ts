/** Writes a text in which an absent value leaves a gap, never the word "null". */
export const filled = (texts: TemplateStringsArray, ...values: unknown[]): string =>
  String.raw({ raw: texts }, ...values.map((value) => value ?? ''))

/** The record or list in a JSON text from outside; nothing when there is none. */
export function readJson<T extends object>(text = ''): T | undefined {
  try {
    const value: unknown = JSON.parse(text)
    return typeof value === 'object' && value ? (value as T) : undefined
  } catch {
    return undefined
  }
}
