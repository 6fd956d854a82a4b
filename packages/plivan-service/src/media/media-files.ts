import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { z } from 'zod'

const CatalogueSchema = z.array(
  z.object({
    /** The path below the media folder, such as "videos/speckle-mug-weekdays.mp4". */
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
    /** The words that are visible in the file. */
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
    /** For a frame: its video and the number of its shot. */
    video: z.string().nullish(),
    shot: z.number().nullish(),
    /** The times in seconds at which the shots change. */
    cuts: z.array(z.number()).nullish(),
    wordTimes: z.array(z.tuple([z.number(), z.number()])).nullish(),
  }),
)

export type MediaEntry = z.infer<typeof CatalogueSchema>[number]
export type MediaFiles = ReturnType<typeof openMedia>

/** Reads the catalogue of the demo shop's pictures, videos and sounds. */
export function openMedia(folder: string, addressOf: (file: string) => string) {
  const text = readFileSync(join(folder, 'catalogue.json'), 'utf8')
  return { catalogue: CatalogueSchema.parse(JSON.parse(text)), addressOf }
}
