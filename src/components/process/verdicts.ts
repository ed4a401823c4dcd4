export const AGREED = '0'

/** What an opinion comes to, by its `commonWord`. */
export const verdicts = [
  { value: AGREED, label: '同意' },
  { value: '1', label: '修改后同意' },
  { value: '2', label: '不同意' },
]
