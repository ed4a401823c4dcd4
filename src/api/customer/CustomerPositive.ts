import { get } from '../client'

/** Fails, with the server's reason, when no tenant can be created under this number. */
export const validBusiness = (query: { businessLicenseNumber: string }) =>
  get('/customer/CustomerPositive/checkBusinessLicenseNumber', query)
