export type Query = Record<string, unknown>

const pair = (key: string, value: unknown): string =>
  `${encodeURIComponent(key)}=${encodeURIComponent(String(value ?? ''))}`

function pairs(key: string, value: unknown): string[] {
  if (value === undefined) return []
  if (Array.isArray(value)) return value.map((one) => pair(key, one))
  if (typeof value !== 'object' || value === null) return [pair(key, value)]
  return Object.entries(value).flatMap(([inner, one]) => pairs(`${key}[${inner}]`, one))
}

/** Lists repeat their key, records go in brackets, null is an empty value, and what is absent stays out. */
export const queryText = (query: Query): string =>
  Object.entries(query)
    .flatMap(([key, value]) => pairs(key, value))
    .join('&')

/** Writes an address in which every inserted value is encoded. */
export const address = (texts: TemplateStringsArray, ...values: (string | number)[]): string =>
  String.raw({ raw: texts }, ...values.map((value) => encodeURIComponent(value)))
