import { Config } from '@/config'
import { upload } from '@/platform/http'
import { exchange } from '@/router/axios'
import { getMainPosPsmInfo } from '@/store/who'
import { inTexts } from '@/util/text'
import { postRows } from '../client'
import type { ApiResult, SysFile } from '../types'

const base = '/admin/sys-file'

/** The stored files of an id text such as a document's `attachment`. */
export async function getFiles(ids: string | null | undefined): Promise<SysFile[]> {
  return ids ? (await postRows<SysFile>(`${base}/getByIds`, ids.split(','))).map(inTexts) : []
}

interface UploadOptions {
  onProgress?: (percent: number) => void
  signal?: AbortSignal
  /** the route that also takes files in pieces */
  segmented?: boolean
  /** under the user's main post, whichever he acts in */
  mainPost?: boolean
}

/** Stores one file. */
export async function uploadFile(
  file: Blob,
  name: string,
  { onProgress, signal, segmented = false, mainPost = false }: UploadOptions = {},
): Promise<SysFile> {
  const { data } = await exchange({}, (usual) => {
    const { currMenuId: _, currPsmId, ...identity } = usual
    if (signal?.aborted) throw new DOMException('已取消', 'AbortError')
    const psmId = mainPost ? getMainPosPsmInfo()?.psmId : currPsmId
    const headers = psmId ? { ...identity, currPsmId: psmId } : identity
    const url = `${Config.pathUrl}${base}/${segmented ? 'subsectionUpload' : 'upload'}`
    const transfer = upload<ApiResult<SysFile>>({ url, file, name, headers, onProgress })
    signal?.addEventListener('abort', () => transfer.abort())
    return transfer.done
  })
  return inTexts(data.data)
}
