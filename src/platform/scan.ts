import { toast, whileLoading } from './dialog'
import { chooseFiles } from './files'
import { phoneApp } from './phoneApp'

/** A small picture is free of a screen's pattern, and read at once; a large one shows a code that is far away. */
const SIDES = [800, 1600]

async function readCode(photo: Blob): Promise<string> {
  const { default: findCode } = await import('jsqr')
  const picture = await createImageBitmap(photo).catch(() => undefined)
  if (!picture) return ''
  const brush = document.createElement('canvas').getContext('2d')!
  for (const side of SIDES) {
    const scale = Math.min(1, side / Math.max(picture.width, picture.height))
    const width = Math.round(picture.width * scale)
    const height = Math.round(picture.height * scale)
    Object.assign(brush.canvas, { width, height })
    brush.drawImage(picture, 0, 0, width, height)
    const found = findCode(brush.getImageData(0, 0, width, height).data, width, height)
    if (found?.data) return found.data
  }
  return ''
}

/**
 * What a QR code says: the phone app has a scanner, a browser looks for the code on a photo. "" where there is none;
 * undefined when the user thinks better of it.
 */
export async function scanCode(): Promise<string | undefined> {
  const scan = phoneApp()?.scanCode
  if (scan) return scan().catch(({ message }: Error) => void toast(message))
  const [photo] = await chooseFiles({ accept: 'image/*', capture: 'environment' })
  return photo && whileLoading('正在识别...', readCode(photo))
}
