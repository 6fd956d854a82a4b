import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { basename, dirname, join } from 'node:path'
import { z } from 'zod'
import { FilmWordsSchema } from '../../films/film-job.ts'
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

/** A film that is drawn from a photo and a few words, or its still. */
const DrawnSchema = z.object({
  part: z.enum(['film', 'poster']),
  /** The name of a public file. Without it the words stand alone. */
  photo: z.string().nullable(),
  /** The film whose music it takes. */
  music: z.string(),
  seconds: z.number(),
  shape: OrderedShapeSchema,
  /** The shorter side, in pixels. */
  side: z.number(),
  look: z.number(),
  words: FilmWordsSchema,
})
export type DrawnFile = z.infer<typeof DrawnSchema>

/** A picture made of a photo or of a film's shot. */
const PictureSchema = z.object({
  /** The name of a public file. Without it the words stand alone. */
  photo: z.string().nullable(),
  shape: OrderedShapeSchema,
  /** Which of the ways to show it. */
  look: z.number(),
  words: z.string(),
})

const OrderSchema = z.union([FilmSchema, DrawnSchema, PictureSchema])
export type OrderedFile = z.infer<typeof OrderSchema>

const FOLDER = 'made/'
/** What a folder's name can hold on every system. */
const PART = 200

/** The name says all that the file is made from, so that it can be made when somebody reads it. */
export function orderedFileName(order: OrderedFile) {
  const text = Buffer.from(JSON.stringify(order)).toString('base64url')
  const parts = text.match(new RegExp(`.{1,${PART}}`, 'g')) ?? []
  return `${FOLDER}${parts.join('/')}${endingOf(order)}`
}

/** What the page that draws films puts after the name that it is given. */
const DRAWN = '-film'

function endingOf(order: OrderedFile) {
  if ('part' in order) return `${DRAWN}${order.part === 'film' ? '.mp4' : '.jpg'}`
  return 'film' in order ? '.mp4' : '.svg'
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
export function orderedFile(name: string, places: Places): string {
  const path = join(places.files, name)
  if (existsSync(path)) return path
  const order = orderIn(name)
  // Only a browser can draw these, which takes a while. Runs wait for that where there is one.
  if ('part' in order) return orderedFile(orderedFileName(standInFor(order)), places)
  const made = 'film' in order ? makeFilm(order, places) : makePicture(order, places)
  mkdirSync(dirname(path), { recursive: true })
  writeFileSync(path, made)
  return path
}

function orderIn(name: string) {
  const text = name
    .slice(FOLDER.length)
    .replace(new RegExp(`(${DRAWN})?\\.\\w+$`), '')
    .replaceAll('/', '')
  return OrderSchema.parse(JSON.parse(Buffer.from(text, 'base64url').toString()))
}

/** A file that must still be drawn, with the name to draw it under. Gives nothing for all others. */
export function undrawnFile(name: string, { files }: Pick<Places, 'files'>) {
  const order = orderIn(name)
  if (!('part' in order) || existsSync(join(files, name))) return undefined
  return { name: name.slice(0, name.lastIndexOf(DRAWN)), order }
}

/** A film that says what it is, and a plain picture of the product. */
const standInFor = ({ part, photo, seconds, shape, look, words }: DrawnFile): OrderedFile =>
  part === 'film'
    ? { film: 'videos/not-drawn.mp4', seconds, shape, from: 0 }
    : { photo, shape, look, words: words.lines[0] ?? words.name }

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
  const path = photo && places.pathOf(photo)
  const font = join(places.media, 'fonts/inter.woff2')
  return drawPicture({
    ...look,
    photo: path,
    isFromShop: !photo || photo.startsWith('shop/'),
    font,
  })
}
