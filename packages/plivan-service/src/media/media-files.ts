import { readFileSync, statSync } from 'node:fs'
import { extname, join } from 'node:path'
import { MEDIA_ORIGIN } from '@plivan/contract/media-host.ts'
import { z } from 'zod'

const CatalogueSchema = z.array(
  z.object({
    /** Below the media folder: "videos/speckle-mug-weekdays.mp4". */
    file: z.string(),
    kind: z.enum([
      'product',
      'video',
      'video-clean',
      'poster',
      'frame',
      'picture',
      'logo',
      'sticker',
      'website',
      'sound',
    ]),
    product: z.string().nullable(),
    title: z.string(),
    /** The words to be seen in it. */
    words: z.array(z.string()),
    script: z.array(z.string()),
    seconds: z.number().nullable(),
    width: z.number().nullable(),
    height: z.number().nullable(),
    bytes: z.number(),
    ratio: z.string().nullable(),
    hasSound: z.boolean(),
    price: z.string().optional(),
    poster: z.string().nullish(),
    /** The same video without words. */
    clean: z.string().nullish(),
    /** For a frame: the video that it belongs to, and the shot's place in it. */
    video: z.string().nullish(),
    shot: z.number().nullish(),
    /** Seconds at which the shots change. */
    cuts: z.array(z.number()).nullish(),
    wordTimes: z.array(z.tuple([z.number(), z.number()])).nullish(),
  }),
)

export type MediaEntry = z.infer<typeof CatalogueSchema>[number]
export type MediaFiles = ReturnType<typeof openMedia>

/** Where the application finds a file that only its session may read. */
export const mediaUrl = (path: string) => `plivan-media://server${path}`

const MIMES: Record<string, string> = {
  '.mp4': 'video/mp4',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.wav': 'audio/wav',
  '.webp': 'image/webp',
  '.woff2': 'font/woff2',
}

export const mimeOf = (file: string) => MIMES[extname(file)] ?? 'application/octet-stream'

/** The pictures, clips and sounds of the demo shop. */
export function openMedia(folder: string) {
  const text = readFileSync(join(folder, 'catalogue.json'), 'utf8')
  const catalogue = CatalogueSchema.parse(JSON.parse(text))

  return {
    catalogue,
    /** The address for the application's own pages. */
    address: (file: string) => mediaUrl(`/api/media/${file}`),
    /** The address for everybody. */
    publicAddress: (file: string) => `${MEDIA_ORIGIN}/media/${file}`,
    pathOf(file: string) {
      const path = join(folder, file)
      const isWithin = path.startsWith(join(folder, '/'))
      return isWithin && statSync(path, { throwIfNoEntry: false })?.isFile() ? path : undefined
    },
  }
}

/** The file that an address names below a root such as "/media/". */
export function fileNamedBy({ url }: Request, root: string) {
  try {
    return decodeURIComponent(new URL(url).pathname.slice(root.length))
  } catch {
    // A "%" that stands for nothing names no file.
    return ''
  }
}
