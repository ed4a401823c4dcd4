import { phoneApp } from './phoneApp'

export interface FileChoice {
  /** as in a file input: "image/*", ".pdf,.docx" */
  accept?: string
  multiple?: boolean
  /** straight to the camera, where there is one */
  capture?: 'user' | 'environment'
}

/** Lets the user choose files; none when he thinks better of it. */
export function chooseFiles({ accept = '', multiple = false, capture }: FileChoice = {}): Promise<File[]> {
  const input = document.createElement('input')
  input.type = 'file'
  input.accept = accept
  input.multiple = multiple
  input.hidden = true
  if (capture) input.setAttribute('capture', capture)
  // Some phones forget an input that is not part of the document
  document.body.append(input)
  return new Promise<File[]>((resolve) => {
    input.addEventListener('change', () => resolve([...(input.files ?? [])]))
    input.addEventListener('cancel', () => resolve([]))
    input.click()
  }).finally(() => input.remove())
}

interface Cut {
  x: number
  y: number
  width: number
  height: number
}

function toJpeg(picture: ImageBitmap, { x, y, width, height }: Cut, scale: number): Promise<Blob> {
  const canvas = document.createElement('canvas')
  canvas.width = Math.round(width * scale)
  canvas.height = Math.round(height * scale)
  const brush = canvas.getContext('2d')!
  brush.fillStyle = '#fff'
  brush.fillRect(0, 0, canvas.width, canvas.height)
  brush.drawImage(picture, x, y, width, height, 0, 0, canvas.width, canvas.height)
  picture.close()
  return new Promise((resolve, reject) =>
    canvas.toBlob((blob) => (blob ? resolve(blob) : reject(new Error('无法读取这张图片'))), 'image/jpeg', 0.92),
  )
}

/** The middle of a picture as a square of that many pixels a side; rejects what the browser cannot draw. */
export async function squareImage(file: Blob, size: number): Promise<Blob> {
  const picture = await createImageBitmap(file)
  const side = Math.min(picture.width, picture.height)
  const cut = { x: (picture.width - side) / 2, y: (picture.height - side) / 2, width: side, height: side }
  return toJpeg(picture, cut, size / side)
}

const HEAVY = 600_000
const LONGEST_SIDE = 2048

/** A photo as it travels well over a slow line: large enough to read a drawing on it. Anything else stays as it is. */
export async function lighterPhoto(file: File): Promise<File> {
  if (file.size < HEAVY || !/^image\/(jpeg|png|webp|heic)$/.test(file.type)) return file
  try {
    const picture = await createImageBitmap(file)
    const { width, height } = picture
    const scale = Math.min(1, LONGEST_SIDE / Math.max(width, height))
    const photo = await toJpeg(picture, { x: 0, y: 0, width, height }, scale)
    const name = file.name.replace(/\.\w+$/, '.jpg')
    return photo.size < file.size ? new File([photo], name, { type: photo.type }) : file
  } catch {
    return file
  }
}

/** The path at which the chat's plugin reads a chosen or recorded file; it ends in the file's name, which tells its kind. */
export const filePath = async (file: Blob, name: string): Promise<string> =>
  phoneApp()?.files?.pathOf(file, name) ?? `${URL.createObjectURL(file)}#/${name}`

/** Where a page loads the file at such a path. */
export const fileAddress = (path: string): string => (path && phoneApp()?.files?.addressOf(path)) || path

export const readFile = (path: string): Promise<Blob> => fetch(fileAddress(path)).then((answer) => answer.blob())

/** Whoever sent a file has named it: no part of that may lead out of the folder where it is kept. */
const bareName = (name: string): string => /(?!\.+$)[^/\\]+$/.exec(name)?.[0] ?? '文件'

/** Hands bytes to the user as a file, which a phone opens at once if he wants that. Answers where he finds it. */
export async function saveFile(file: Blob, name: string, opens = true): Promise<string> {
  const native = phoneApp()?.files
  if (native) {
    const path = await native.save(file, bareName(name))
    if (opens) native.open(path)
    return path
  }
  const link = document.createElement('a')
  link.href = URL.createObjectURL(file)
  link.download = name
  link.click()
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000)
  return name
}
