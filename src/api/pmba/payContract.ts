/** Contracts with subcontractors, sellers and lessors: as signed, their changes, and their ledgers. */
import { address, type Query } from '@/util/query'
import { entityClient, get, put } from '../client'
import { finalLists } from './finalContract'

const client = (entity: string) => entityClient(`/pmba/${entity}`)
const asking = (path: string) => (query: Query) => get(`/pmba/${path}`, query)
const processComplete = (entity: string) => (id: string) => get(`/pmba/${entity}/processComplete` + address`/${id}`)
const submit = (entity: string) => (businessKey: string) => get(`/pmba/${entity}/submit`, { businessKey })

export const PmBaSubcontract = {
  ...client('PmBaSubcontract'),
  processComplete: processComplete('PmBaSubcontract'),
  valid: asking('PmBaSubcontractFinal/valid'),
}
export const PmBaRentcontract = {
  ...client('PmBaRentcontract'),
  processComplete: processComplete('PmBaRentcontract'),
  vaildOnly: asking('PmBaRentcontract/vaildOnly'),
  valid: asking('PmBaRentcontract/valid'),
}
export const PmBaMacontract = {
  ...client('PmBaMacontract'),
  processComplete: processComplete('PmBaMacontract'),
  valid: asking('PmBaMacontractFinal/valid'),
}
export const PmBaOthercontract = {
  ...client('PmBaOthercontract'),
  submit: submit('PmBaOthercontract'),
  validOnly: asking('PmBaOthercontractFinal/validOnly'),
}

export const PmBaSubcontractAdjust = {
  ...client('PmBaSubcontractAdjust'),
  processComplete: processComplete('PmBaSubcontractAdjust'),
  finalList: finalLists.subcontract,
}
export const PmBaRentcontractAdjust = {
  ...client('PmBaRentcontractAdjust'),
  processComplete: processComplete('PmBaRentcontractAdjust'),
  finalList: finalLists.lease,
}
export const PmBaMacontractAdjust = {
  ...client('PmBaMacontractAdjust'),
  processComplete: processComplete('PmBaMacontractAdjust'),
  finalList: finalLists.purchase,
}
export const PmBaOthercontractAdjust = {
  ...client('PmBaOthercontractAdjust'),
  submit: submit('PmBaOthercontractAdjust'),
  finalList: finalLists.other,
}

export const PmBaSubcontractFinal = { ...client('PmBaSubcontractFinal'), fetch: asking('PmBaSubcontractFinal/list') }
export const PmBaRentcontractFinal = client('PmBaRentcontractFinal')
export const PmBaMacontractFinal = client('PmBaMacontractFinal')
export const PmBaOthercontractFinal = client('PmBaOthercontractFinal')

/** The templates that contracts follow. */
export const pmbacontactlib = {
  ...client('pmbacontactlib'),
  list: asking('pmbacontactlib/list'),
  getContractLibByProjectId: asking('pmbacontactlib/getContractLibByProjectId'),
  updateStateObjs: (entries: unknown, state: string) => put(address`/pmba/pmbacontactlib/${state}`, entries),
}
