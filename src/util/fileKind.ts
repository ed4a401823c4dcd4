/** What a file is, told by the end of its name. */
type FileKind =
  'picture' | 'video' | 'audio' | 'xls' | 'doc' | 'ppt' | 'pdf' | 'archive' | 'text' | 'program' | 'unknown'

const ENDINGS: Record<Exclude<FileKind, 'unknown'>, string> = {
  picture: 'png jpg jpeg bmp gif webp svg tiff psd',
  video: 'avi wmv mpg mov rm ram swf flv mp4',
  audio: 'wav midi mp3 vqf ogg',
  xls: 'xls xlsx',
  doc: 'doc docx',
  ppt: 'ppt pptx',
  pdf: 'pdf',
  archive: 'zip rar',
  text: 'txt',
  program: 'apk wgt exe ipa',
}

const kinds = new Map(
  Object.entries(ENDINGS).flatMap(([kind, endings]) => endings.split(' ').map((ending) => [ending, kind as FileKind])),
)

/** In small letters; empty when the name has none. */
export const endingOf = (name: string): string => /\.([^./]+)$/.exec(name)?.[1]?.toLowerCase() ?? ''

export const kindOf = (name: string): FileKind => kinds.get(endingOf(name)) ?? 'unknown'

/** Pictures that every browser can draw; the others are for the preview service. */
export const isDrawable = (name: string): boolean =>
  kindOf(name) === 'picture' && !['tiff', 'psd'].includes(endingOf(name))
