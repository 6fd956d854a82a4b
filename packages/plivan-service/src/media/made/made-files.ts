import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { basename, dirname, join } from 'node:path'
import { z } from 'zod'
import { cutFilm } from './cut-film.ts'
import { drawPicture } from './draw-picture.ts'

const SHAPES = ['9:16', '4:5', '1:1', '16:9'] as const
export type OrderedShape = (typeof SHAPES)[number]
export const OrderedShapeSchema = z.enum(SHAPES)

/** A film made of another film's shots. */
const FilmSchema = z.object({
  /** Such as "videos/speckle-mug-weekdays.mp4". */
  film: z.string(),
  seconds: z.number(),
  shape: OrderedShapeSchema,
  /** The number of the shot that comes first, from 0. */
  from: z.number(),
})

/** A picture made of a photo or of a film's shot. */
const PictureSchema = z.object({
  /** The name of a public file. */
  photo: z.string(),
  shape: OrderedShapeSchema,
  /** Which of the ways to show it. */
  look: z.number(),
  words: z.string(),
})

const OrderSchema = z.union([FilmSchema, PictureSchema])
export type OrderedFile = z.infer<typeof OrderSchema>

const FOLDER = 'made/'
/** What a folder's name can hold on every system. */
const PART = 200

/** The name says all that the file is made from, so that it can be made when somebody reads it. */
export function orderedFileName(order: OrderedFile) {
  const text = Buffer.from(JSON.stringify(order)).toString('base64url')
  const parts = text.match(new RegExp(`.{1,${PART}}`, 'g')) ?? []
  return `${FOLDER}${parts.join('/')}${'film' in order ? '.mp4' : '.svg'}`
}

export const isOrderedFile = (name: string) => name.startsWith(FOLDER)

interface Places {
  /** Where made files are kept. */
  files: string
  /** The shop's media. */
  media: string
  /** The path of a public file. */
  pathOf: (name: string) => string
}

/** The path of a file that is made to order. It is made when it is first asked for. */
export function orderedFile(name: string, places: Places) {
  const path = join(places.files, name)
  if (!existsSync(path)) {
    const text = name
      .slice(FOLDER.length)
      .replace(/\.\w+$/, '')
      .replaceAll('/', '')
    const order = OrderSchema.parse(JSON.parse(Buffer.from(text, 'base64url').toString()))
    const made = 'film' in order ? makeFilm(order, places) : makePicture(order, places)
    mkdirSync(dirname(path), { recursive: true })
    writeFileSync(path, made)
  }
  return path
}

/** Where a film's pictures are cut to the shape, beside the film itself. */
const CUTS = { '9:16': '', '4:5': '-4x5', '1:1': '-4x5', '16:9': '-16x9' }
const SQUARE = { width: 720, height: 720 }

function makeFilm({ film, seconds, shape, from }: z.infer<typeof FilmSchema>, { media }: Places) {
  const cut = CUTS[shape]
  const source = cut ? `cuts/${basename(film, '.mp4')}${cut}.mp4` : film
  const crop = shape === '1:1' ? SQUARE : undefined
  return cutFilm(readFileSync(join(media, source)), { seconds, from, crop })
}

function makePicture({ photo, ...look }: z.infer<typeof PictureSchema>, places: Places) {
  const path = places.pathOf(photo)
  const font = join(places.media, 'fonts/inter.woff2')
  return drawPicture({ ...look, photo: path, isFromShop: photo.startsWith('shop/'), font })
}
