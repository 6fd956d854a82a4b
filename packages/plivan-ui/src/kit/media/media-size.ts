import { withFrameReader } from './frame-reader.ts'
import type { LightboxMedia } from './lightbox.ts'

/** Returns the size of a file in its own pixels. Throws if the file cannot be shown. */
export async function mediaSize({ kind, url }: Pick<LightboxMedia, 'kind' | 'url'>) {
  const size = kind === 'image' ? await pictureSize(url) : await withFrameReader(url, videoSize)
  if (size.width > 0 && size.height > 0) return size
  throw new Error('There is no picture in the file')
}

const videoSize = async ({ videoWidth, videoHeight }: HTMLVideoElement) => ({
  width: videoWidth,
  height: videoHeight,
})

async function pictureSize(url: string) {
  const picture = new Image()
  picture.src = url
  await picture.decode()
  return { width: picture.naturalWidth, height: picture.naturalHeight }
}
