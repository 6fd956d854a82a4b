import { IMPORT_COPY } from './import-copy.ts'

const MB = 1024 * 1024
export const IMPORT_IMAGE_MAX_BYTES = 30 * MB
const IMPORT_VIDEO_MAX_BYTES = 200 * MB

const IMPORT_TYPES = ['image/jpeg', 'image/png', 'image/webp', 'video/mp4', 'video/quicktime']
const IMPORT_EXTENSION_TYPES = new Map([
  ['jpg', 'image/jpeg'],
  ['jpeg', 'image/jpeg'],
  ['png', 'image/png'],
  ['webp', 'image/webp'],
  ['mp4', 'video/mp4'],
  ['mov', 'video/quicktime'],
])
/** Includes file extensions, since the file dialogs of some systems do not support media types. */
export const IMPORT_ACCEPT = [
  ...IMPORT_TYPES,
  ...[...IMPORT_EXTENSION_TYPES.keys()].map((extension) => `.${extension}`),
].join()

const IMPORT_REFUSALS = ['type', 'empty', 'image_too_large', 'video_too_large'] as const
type ImportRefusal = (typeof IMPORT_REFUSALS)[number]

type FileFacts = Pick<File, 'name' | 'type' | 'size'>

/** The media type to import a file as, or undefined if it is not supported. */
export function importTypeOf({ name, type }: Pick<File, 'name' | 'type'>) {
  const stated = type.split(';', 1).join('').trim().toLowerCase()
  if (stated) return IMPORT_TYPES.find((known) => known === stated)
  return IMPORT_EXTENSION_TYPES.get(/\.([^.]*)$/.exec(name)?.[1]?.toLowerCase() ?? '')
}

export function importMediaOf(file: Pick<File, 'name' | 'type'>) {
  const type = importTypeOf(file)
  if (!type) return undefined
  return type.startsWith('image/') ? 'image' : 'video'
}

/** Why a file is refused before it is uploaded. Undefined if it is accepted. */
export function importRefusal(file: FileFacts): ImportRefusal | undefined {
  const media = importMediaOf(file)
  if (!media) return 'type'
  if (file.size === 0) return 'empty'
  if (media === 'image') return file.size > IMPORT_IMAGE_MAX_BYTES ? 'image_too_large' : undefined
  return file.size > IMPORT_VIDEO_MAX_BYTES ? 'video_too_large' : undefined
}

export function importProblem(file: FileFacts) {
  const refusal = importRefusal(file)
  const isHeic = /hei[cf]\b/i.test(`${file.type} ${file.name}`)
  return refusal && IMPORT_COPY.refusals[refusal === 'type' && isHeic ? 'heic' : refusal]
}

/** The event fields for added files. */
export function importFilesAdded(files: readonly FileFacts[]) {
  const media = files.map(importMediaOf)
  const refusals = new Set(files.map(importRefusal))
  return {
    count: files.length,
    images: media.filter((kind) => kind === 'image').length,
    videos: media.filter((kind) => kind === 'video').length,
    refused_count: files.filter((file) => importRefusal(file)).length,
    refused_reasons: IMPORT_REFUSALS.filter((reason) => refusals.has(reason)),
  }
}
