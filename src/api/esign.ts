import { get } from './client'
import type { SysFile } from './types'

/** The electronic signing of a document, if it has begun; `signFlowStatus` "2": finished. */
export const getByBizNum = (bizNum: string) =>
  get<{ signFlowStatus: string } | null>('/esign/EsignSignFlow/getByBizNum', { bizNum })

export const getFileDownloadUrl = (bizNum: string) =>
  get<{ files: SysFile[] }>('/esign/EsignSignFlow/getFileDownloadUrl', { bizNum })
