import type { LightboxMedia } from '../src/kit/media/lightbox.ts'

/** The demonstration shop's files, which the demo service ships. */
const FILES = import.meta.glob<string>('../../plivan-service/media/**/*.{webp,mp4,png}', {
  query: '?url',
  import: 'default',
  eager: true,
})

const addressOf = (file: string) => FILES[`../../plivan-service/media/${file}`] ?? ''

export const picture = (file: string, name: string): LightboxMedia => ({
  kind: 'image',
  url: addressOf(`${file}.webp`),
  name,
})

export const clip = (file: string, name: string): LightboxMedia => ({
  kind: 'video',
  url: addressOf(`videos/${file}.mp4`),
  poster: addressOf(`videos/${file}.webp`),
  name,
})

/** Every picture, and every clip with its still, to fill long lists */
export const ALL_MEDIA: LightboxMedia[] = Object.keys(FILES).flatMap((path) => {
  const file = path.replace('../../plivan-service/media/', '').replace(/\.\w+$/, '')
  const name = file.replace(/^.*\//, '').replaceAll('-', ' ')
  if (path.endsWith('.mp4'))
    return FILES[path.replace(/mp4$/, 'webp')] ? [clip(file.replace('videos/', ''), name)] : []
  return /\/(pictures|frames|products)\//.test(path) ? [picture(file, name)] : []
})
