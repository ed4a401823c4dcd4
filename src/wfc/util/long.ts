/** A 64-bit integer (message id, server time) as its decimal text: a number would lose digits above 2^53. */
export type Long = string

type LongLike = Long | number | bigint

export const longUtil = {
  stringValue: (value: LongLike): Long => String(value),
  numberValue: (value: LongLike): number => Number(value),

  eq: (a: LongLike, b: LongLike): boolean => BigInt(a) === BigInt(b),
  gt: (a: LongLike, b: LongLike): boolean => BigInt(a) > BigInt(b),
  gte: (a: LongLike, b: LongLike): boolean => BigInt(a) >= BigInt(b),

  /** The other clients read 64-bit ids as numbers: takes the quotes off the decimal texts under `key`. */
  _patchToJavaLong: (json: string, key: string): string =>
    json.replace(new RegExp(`"${key}":"(-?\\d+)"`, 'g'), `"${key}":$1`),
}

const textOrNumber = /"[^"\\]*(?:\\.[^"\\]*)*"|-?\d+(?:\.\d+)?(?:[eE][+-]?\d+)?/g

/** Like JSON.parse, but whole numbers too long for a number arrive as decimal texts with all their digits. */
export function parseJson(json: string): unknown {
  return JSON.parse(
    json.replace(textOrNumber, (token) =>
      /^-?\d{16,}$/.test(token) && !Number.isSafeInteger(Number(token)) ? `"${token}"` : token,
    ),
  )
}
