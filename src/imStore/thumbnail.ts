const WIDEST = 200

/** A small JPEG in Base64, without the head of its data address. */
function draw(source: CanvasImageSource, width: number, height: number): string {
  const scale = Math.min(1, WIDEST / Math.max(width, height))
  const canvas = document.createElement('canvas')
  canvas.width = Math.max(1, Math.round(width * scale))
  canvas.height = Math.max(1, Math.round(height * scale))
  canvas.getContext('2d')?.drawImage(source, 0, 0, canvas.width, canvas.height)
  return canvas.toDataURL('image/jpeg', 0.6).replace(/^data:.*?,/, '')
}

/** Travels with a picture, so that its bubble has its shape at once; rejects what the browser cannot draw. */
export async function pictureThumbnail(path: string): Promise<string> {
  const image = new Image()
  image.src = path
  await image.decode()
  return draw(image, image.naturalWidth, image.naturalHeight)
}

/** A frame from the first second. */
export function videoThumbnail(address: string): Promise<string> {
  const video = document.createElement('video')
  return new Promise<string>((resolve, reject) => {
    video.crossOrigin = 'anonymous'
    video.muted = true
    video.playsInline = true
    video.preload = 'auto'
    video.addEventListener('loadedmetadata', () => (video.currentTime = Math.min(1, video.duration / 2 || 0)))
    video.addEventListener('seeked', () => {
      try {
        resolve(draw(video, video.videoWidth, video.videoHeight))
      } catch (error) {
        reject(error)
      }
    })
    video.addEventListener('error', () => reject(new Error('the video cannot be read')))
    video.src = address
  }).finally(() => {
    video.removeAttribute('src')
    video.load()
  })
}
