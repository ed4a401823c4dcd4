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

/** The middle of a picture as a square of that many pixels a side; rejects what the browser cannot draw. */
export async function squareImage(file: Blob, size: number): Promise<Blob> {
  const picture = await createImageBitmap(file)
  const side = Math.min(picture.width, picture.height)
  const canvas = document.createElement('canvas')
  canvas.width = canvas.height = size
  const brush = canvas.getContext('2d')!
  brush.fillStyle = '#fff'
  brush.fillRect(0, 0, size, size)
  brush.drawImage(picture, (picture.width - side) / 2, (picture.height - side) / 2, side, side, 0, 0, size, size)
  picture.close()
  return new Promise((resolve, reject) =>
    canvas.toBlob((blob) => (blob ? resolve(blob) : reject(new Error('无法读取这张图片'))), 'image/jpeg', 0.92),
  )
}

/** An address at which a chosen or recorded file can be shown and read; it ends in the file's name, which tells its kind. */
export const filePath = (file: Blob, name: string): string => `${URL.createObjectURL(file)}#/${name}`

export const readFile = (path: string): Promise<Blob> => fetch(path).then((answer) => answer.blob())
