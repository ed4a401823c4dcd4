/** The whole clients of the quality records. Their pages need only the six calls of every record. */
import { entityClient, post } from '../client'

const client = (entity: string) => ({
  ...entityClient(`/pmquality/${entity}`),
  subMit: (record: object) => post(`/pmquality/${entity}/submit`, record),
})

export const PmQualityControlplan = client('PmQualityControlplan')
export const PmQualityHideProgram = client('PmQualityHideProgram')
export const PmQualityProcessesTransfer = client('PmQualityProcessesTransfer')
export const PmQualityTemplateCheck = client('PmQualityTemplateCheck')
