import { get } from './client'

/** The state of a signing that is finished. */
export const SIGNED = '2'

/** The electronic signing of a document, if it has begun. */
export const getByBizNum = (bizNum: string) =>
  get<{ signFlowStatus: string } | null>('/esign/EsignSignFlow/getByBizNum', { bizNum })

export const getFileDownloadUrl = (bizNum: string) =>
  get<{ files: { fileName: string; downloadUrl: string }[] }>('/esign/EsignSignFlow/getFileDownloadUrl', { bizNum })
