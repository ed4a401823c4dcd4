import { getRows } from '../client'

export type HeldKind = string | number | null

/** The kinds of the seals that the register holds for a unit. */
export const callOaSealRegisterKinds = (orgId: string) =>
  getRows<HeldKind>('/oa/OaSealRegister/callOaSealType', { orgId })
