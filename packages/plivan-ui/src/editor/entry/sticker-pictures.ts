import { STICKER_NAME_MAX } from '@plivan/contract/records/account.ts'

export const STICKERS_COPY = {
  notAPicture: 'Pick a picture: PNG, JPG, SVG or WebP',
  unreadable: 'That file could not be read',
  tooLarge: 'The picture is over 5 MB. Pick a smaller one.',
  kinds: 'PNG, JPG, SVG or WebP · a PNG without a background works best on videos',
  logoName: 'Your logo',
  stickerName: 'Your sticker',
  loadFailed: 'Could not load your stickers.',
  saveFailed: 'The picture could not be saved. Try again.',
}

const SVG = 'image/svg+xml'
const STICKER_PICKED_TYPES = ['image/png', 'image/jpeg', 'image/webp', SVG]
/** The `accept` value for file pickers. */
export const PICTURE_ACCEPT = STICKER_PICKED_TYPES.join(',')

/** The types of files that come without one. */
const BY_EXTENSION: Partial<Record<string, string>> = {
  png: 'image/png',
  jpg: 'image/jpeg',
  jpeg: 'image/jpeg',
  webp: 'image/webp',
  svg: SVG,
}

const STICKER_MAX_BYTES = 5 * 1024 * 1024
/** The longer side of a drawn SVG, in px. */
const SVG_LONG_SIDE = 1200
/** The default for a side that an SVG does not state, in px. */
const SVG_DEFAULT_SIDE = 512

const PROBLEMS = {
  not_a_picture: STICKERS_COPY.notAPicture,
  unreadable: STICKERS_COPY.unreadable,
  too_large: STICKERS_COPY.tooLarge,
}

/** Explains to the operator why a file cannot become a sticker. */
export class PictureProblem extends Error {
  override name = 'PictureProblem'
  readonly code: keyof typeof PROBLEMS

  constructor(code: keyof typeof PROBLEMS) {
    super(PROBLEMS[code])
    this.code = code
  }
}

/** Prepares the file for upload. The size limit applies to the prepared file. */
export async function preparePicture(file: File) {
  const type = pictureTypeOf(file)
  if (!type) throw new PictureProblem('not_a_picture')
  const picture = type === SVG ? await svgAsPng(file) : typed(file, type)
  if (picture.size === 0) throw new PictureProblem('unreadable')
  if (picture.size > STICKER_MAX_BYTES) throw new PictureProblem('too_large')
  return picture
}

const typed = (file: File, type: string) =>
  file.type === type ? file : new File([file], file.name, { type })

export function pictureTypeOf({ type, name }: Pick<File, 'type' | 'name'>) {
  const own = type.replace(/;.*$/s, '').trim().toLowerCase()
  const extension = /\.([a-z\d]+)$/i.exec(name)?.[1]?.toLowerCase() ?? ''
  const found = own || BY_EXTENSION[extension]
  return found && STICKER_PICKED_TYPES.includes(found) ? found : null
}

/** "summer_sale--logo.PNG" becomes "Summer sale logo". */
export function pictureNameOf({ name }: Pick<File, 'name'>, fallback: string) {
  const words = name
    .replace(/\.[a-z\d]+$/i, '')
    .replaceAll(/[-_]+/g, ' ')
    .replaceAll(/\s+/g, ' ')
    .trim()
  const [first = '', ...rest] = Array.from(words).slice(0, STICKER_NAME_MAX)
  return (first.toUpperCase() + rest.join('')).trim() || fallback
}

/** Scales small and large drawings to the same size. */
export function svgDrawnSize(statedWidth: number, statedHeight: number) {
  const [width, height] = [sideOr(statedWidth), sideOr(statedHeight)]
  const scale = SVG_LONG_SIDE / Math.max(width, height)
  const drawn = (side: number) => Math.max(1, Math.round(side * scale))
  return { width: drawn(width), height: drawn(height) }
}

const sideOr = (side: number) => (side > 0 ? side : SVG_DEFAULT_SIDE)

async function svgAsPng(file: File) {
  const address = URL.createObjectURL(new Blob([file], { type: SVG }))
  try {
    const image = await loadedImage(address)
    const canvas = document.createElement('canvas')
    Object.assign(canvas, svgDrawnSize(image.naturalWidth, image.naturalHeight))
    canvas.getContext('2d')?.drawImage(image, 0, 0, canvas.width, canvas.height)
    const png = await new Promise<Blob | null>((settle) => {
      canvas.toBlob(settle, 'image/png')
    })
    if (!png) throw new PictureProblem('unreadable')
    const name = file.name.replace(/\.svg$/i, '') || 'picture'
    return new File([png], `${name}.png`, { type: 'image/png' })
  } catch {
    throw new PictureProblem('unreadable')
  } finally {
    URL.revokeObjectURL(address)
  }
}

/** Returns the size of a picture in its own pixels. */
export async function pictureSize(address: string) {
  const { naturalWidth, naturalHeight } = await loadedImage(address)
  return { width: Math.max(1, naturalWidth), height: Math.max(1, naturalHeight) }
}

const loadedImage = (address: string) =>
  new Promise<HTMLImageElement>((settle, fail) => {
    const image = new Image()
    image.addEventListener('load', () => settle(image))
    image.addEventListener('error', () => fail(new PictureProblem('unreadable')))
    image.src = address
  })
