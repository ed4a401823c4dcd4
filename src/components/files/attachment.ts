import type { SysFile } from '@/api/types'
import { Config } from '@/config'
import { isDrawable, kindOf } from '@/util/fileKind'

/** A stored file as forms and lists hold it. */
export interface Attachment {
  id: string
  url: string
  name: string
}

export const toAttachment = ({ id, url, original }: SysFile): Attachment => ({ id, url, name: original })

/** The one of a file's two names that tells its kind. */
export const kindNameOf = ({ url, name }: Attachment): string => (kindOf(url) === 'unknown' ? name : url)

/** Where its picture is; empty when the browser can draw none. */
export const pictureOf = (file: Attachment): string => (isDrawable(kindNameOf(file)) ? Config.pathUrl + file.url : '')
