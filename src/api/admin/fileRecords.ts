/** The records that the file service keeps. Pages only store files and look them up by their ids, with `file.ts`. */
import { entityClient, post } from '../client'
import type { SysFile } from '../types'

const base = '/admin/sys-file'

export const { fetchList, getObj, addObj, putObj, delObj } = entityClient<SysFile>(base)
export const preUpload = (record: object) => post(`${base}/preUpload`, record)
export const saveFileLog = (record: object) => post(`${base}/saveFileLog`, record)
