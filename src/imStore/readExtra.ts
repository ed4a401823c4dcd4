import { parse } from '@/wfc/client/nativeClient'

/**
 * The record in the `extra` of a user, a group or a notice; nothing when it cannot be read. Its ids may be numbers too
 * long for a number.
 */
export function readExtra<T extends object>(extra: string | undefined): T | undefined {
  if (!extra) return undefined
  try {
    const record = parse<T | null>(extra)
    return typeof record === 'object' && record ? record : undefined
  } catch {
    return undefined
  }
}
