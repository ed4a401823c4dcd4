export interface UserExtra {
  /** his post, from the firm down */
  posFullName?: string
  phoneOffice?: string
  /** department */
  dpt?: string
  /** organisation */
  ogn?: string
}

/** What the firm says about a chat user; nothing when that cannot be read. */
export function readUserExtra(extra: string | undefined): UserExtra {
  if (!extra) return {}
  try {
    const record: unknown = JSON.parse(extra)
    return typeof record === 'object' && record ? record : {}
  } catch {
    return {}
  }
}
