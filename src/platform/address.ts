export type QueryValue = string | number | boolean | null | undefined
export type PageQuery = Record<string, QueryValue>

/** The one way to write the address of a page: every value is encoded, absent ones are left out. */
export function pageAddress(path: string, query: PageQuery = {}): string {
  const { path: bare, options } = readAddress(path)
  const pairs = Object.entries({ ...options, ...query })
    .filter(([, value]) => value !== undefined && value !== null)
    .map(([key, value]) => `${encodeURIComponent(key)}=${encodeURIComponent(String(value))}`)
  return pairs.length ? `${bare}?${pairs.join('&')}` : bare
}

const decode = (text: string): string => {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}

/** The one way to read it. Addresses from menus and messages may join their pairs with "&&". */
export function readAddress(address: string): { path: string; options: Record<string, string> } {
  const mark = address.indexOf('?')
  const path = mark < 0 ? address : address.slice(0, mark)
  const options: Record<string, string> = {}
  for (const pair of mark < 0 ? [] : address.slice(mark + 1).split('&')) {
    if (!pair) continue
    const [key, ...value] = pair.split('=')
    options[decode(key!)] = decode(value.join('='))
  }
  return { path: path.startsWith('/') ? path : `/${path}`, options }
}

/** For whoever reads an address elsewhere: a path of the app's own host gets that host in front, and nothing else changes. */
export const wholeAddress = (address: string): string => (address.startsWith('/') ? location.origin : '') + address
