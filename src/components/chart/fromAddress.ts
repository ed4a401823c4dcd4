/** What an address holds as JSON text; anybody can have typed it. */
export function parsed(text = ''): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return undefined
  }
}

export const textsOf = (value: unknown): string[] => (Array.isArray(value) ? value.map((one) => String(one ?? '')) : [])

/** The lists of a chart's figures, by their names. */
export const listsOf = (text?: string): Record<string, string[]> =>
  Object.fromEntries(Object.entries(parsed(text) ?? {}).map(([key, list]) => [key, textsOf(list)]))
