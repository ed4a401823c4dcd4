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

/** An address at which a chosen or recorded file can be shown and read; it ends in the file's name, which tells its kind. */
export const filePath = (file: Blob, name: string): string => `${URL.createObjectURL(file)}#/${name}`

export const readFile = (path: string): Promise<Blob> => fetch(path).then((answer) => answer.blob())
