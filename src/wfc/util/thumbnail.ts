import { fileAddress } from '@/platform/files'
import { loadImage } from './imageUtil'

/** A file at a path or a web address, or its bytes. */
type MediaFile = { path: string } | Blob

const WIDEST = 320
const HIGHEST = 240
/** Some phones load no video that is not played, and never say so. */
const PATIENCE = 8000

/** Nothing when the file cannot be read. */
async function read<T>(file: MediaFile, reader: (address: string) => Promise<T>): Promise<T | null> {
  const inMemory = file instanceof Blob
  const address = inMemory ? URL.createObjectURL(file) : /^https?:/.test(file.path) ? file.path : fileAddress(file.path)
  const result = await reader(address).catch(() => null)
  if (inMemory) URL.revokeObjectURL(address)
  return result
}

function draw(source: CanvasImageSource, width: number, height: number): string {
  const scale = Math.min(1, WIDEST / width, HIGHEST / height)
  const canvas = document.createElement('canvas')
  canvas.width = Math.max(1, Math.round(width * scale))
  canvas.height = Math.max(1, Math.round(height * scale))
  canvas.getContext('2d')?.drawImage(source, 0, 0, canvas.width, canvas.height)
  return canvas.toDataURL('image/jpeg', 0.6)
}

/** A small JPEG as a data address. It travels with a picture, so that its bubble has its shape at once. */
export const imageThumbnail = (file: MediaFile): Promise<string | null> =>
  read(file, async (address) => {
    const image = await loadImage(address)
    return draw(image, image.naturalWidth, image.naturalHeight)
  })

const reached = (video: HTMLVideoElement, event: string): Promise<unknown> =>
  new Promise((resolve, reject) => {
    video.addEventListener(event, resolve)
    video.addEventListener('error', reject)
    setTimeout(reject, PATIENCE)
  })

const readVideo = <T>(file: MediaFile, reader: (video: HTMLVideoElement) => T | Promise<T>): Promise<T | null> =>
  read(file, async (src) => {
    const settings = { crossOrigin: 'anonymous', muted: true, playsInline: true, preload: 'auto', src }
    const video = Object.assign(document.createElement('video'), settings)
    try {
      await reached(video, 'loadedmetadata')
      return await reader(video)
    } finally {
      video.removeAttribute('src')
      video.load()
    }
  })

/** A frame from the first second. */
export const videoThumbnail = (file: MediaFile): Promise<string | null> =>
  readVideo(file, async (video) => {
    video.currentTime = Math.min(1, video.duration / 2 || 0)
    await reached(video, 'seeked')
    return draw(video, video.videoWidth, video.videoHeight)
  })

/** In seconds; 0 when it is not known. */
export const videoDuration = async (file: MediaFile): Promise<number> =>
  (await readVideo(file, ({ duration }) => (Number.isFinite(duration) ? duration : 0))) ?? 0
