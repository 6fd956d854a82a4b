import { existsSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { z } from 'zod'
import { FilmWordsSchema, MannerSchema, PictureSceneSchema } from '../../films/film-job.ts'
import { cutFilm } from './cut-film.ts'
import { drawPicture } from './draw-picture.ts'
import { diskNameOf } from './short-names.ts'
import { writeAtomically } from './write-atomically.ts'

const SHAPES = ['9:16', '4:5', '1:1', '16:9'] as const
export type OrderedShape = (typeof SHAPES)[number]
export const OrderedShapeSchema = z.enum(SHAPES)

/** A placeholder for a film that was not drawn, with the same length and shape. */
const StandInSchema = z.object({
  standIn: z.literal(true),
  seconds: z.number(),
  shape: OrderedShapeSchema,
})

/** A file that a browser draws from a photo and a few words: a film, its still or a picture. */
const DrawnSchema = z.object({
  part: z.enum(['film', 'poster', 'picture']),
  /** The name of a public file, or null if there is no photo. */
  photo: z.string().nullable(),
  /** One of the shop's music tracks, or null for none. */
  music: z.string().nullable(),
  /** The path of the shop's logo on this service. */
  logo: z.string().nullable(),
  seconds: z.number(),
  shape: OrderedShapeSchema,
  /** The length of the shorter side, in pixels. */
  side: z.number(),
  look: z.number(),
  scene: PictureSceneSchema,
  manner: MannerSchema,
  words: FilmWordsSchema,
})
export type DrawnFile = z.infer<typeof DrawnSchema>

/** A quick picture of a product, for an idea or until the final picture is drawn. */
const SketchSchema = z.object({
  /** The name of a public file, or null if there is no photo. */
  photo: z.string().nullable(),
  shape: OrderedShapeSchema,
  look: z.number(),
  words: z.string(),
})

/** One of the shop's films, cut to another length. */
const CutSchema = z.object({ film: z.string(), seconds: z.number() })

const OrderSchema = z.union([StandInSchema, DrawnSchema, CutSchema, SketchSchema])
export type OrderedFile = z.infer<typeof OrderSchema>

const FOLDER = 'made/'

/**
 * The name contains everything that the file is made from, so the file can be created when it is
 * first read.
 */
export const orderedFileName = (order: OrderedFile) =>
  `${FOLDER}${Buffer.from(JSON.stringify(order)).toString('base64url')}${endingOf(order)}`

/** The suffix that is added to a file's name when it is drawn. */
const DRAWN = '-film'

const DRAWN_ENDINGS = { film: '.mp4', poster: '.webp', picture: '.jpg' }

function endingOf(order: OrderedFile) {
  if ('part' in order) return `${DRAWN}${DRAWN_ENDINGS[order.part]}`
  return 'standIn' in order || 'film' in order ? '.mp4' : '.svg'
}

export const isOrderedFile = (name: string) => name.startsWith(FOLDER)

interface Places {
  /** The folder for generated files. */
  files: string
  /** The folder with the shop's media. */
  media: string
  /** Returns the path of a public file. */
  pathOf: (name: string) => string
}

/** Returns the path of a generated file, and creates the file on first use. */
export function orderedFile(name: string, places: Places): string {
  const path = join(places.files, diskNameOf(name))
  if (existsSync(path)) return path
  const order = orderIn(name)
  // Only a browser can draw these files, which takes a while. A placeholder is served until the
  // file exists.
  if ('part' in order) return orderedFile(orderedFileName(standInFor(order)), places)
  const made =
    'standIn' in order
      ? makeStandIn(order, places)
      : 'film' in order
        ? cutFilm(readFileSync(places.pathOf(order.film)), { ...order, from: 0, crop: undefined })
        : makeSketch(order, places)
  writeAtomically(path, made)
  return path
}

function orderIn(name: string) {
  const text = name.slice(FOLDER.length).replace(new RegExp(`(${DRAWN})?\\.\\w+$`), '')
  return OrderSchema.parse(JSON.parse(Buffer.from(text, 'base64url').toString()))
}

/** Returns what a film or picture was drawn from, by the name of its public file. */
export function drawnFrom(name: string) {
  const [, file] = /^\w+\/(made\/.+)/.exec(name) ?? []
  const order = file && orderIn(file)
  return order && 'part' in order ? order : undefined
}

/**
 * Returns the name and the order of a file that must still be drawn, or undefined for all other
 * files.
 */
export function undrawnFile(name: string, { files }: Pick<Places, 'files'>) {
  const order = orderIn(name)
  if (!('part' in order) || existsSync(join(files, diskNameOf(name)))) return undefined
  return { name: name.slice(0, name.lastIndexOf(DRAWN)), order }
}

/** Returns a labelled placeholder for a film, or a quick sketch for a picture. */
const standInFor = ({ part, photo, seconds, shape, look, words }: DrawnFile): OrderedFile =>
  part === 'film'
    ? { standIn: true, seconds, shape }
    : { photo, shape, look, words: words.lines[0] ?? (photo ? '' : words.name) }

const STAND_INS = {
  '9:16': 'videos/not-drawn.mp4',
  '4:5': 'cuts/not-drawn-4x5.mp4',
  '1:1': 'cuts/not-drawn-4x5.mp4',
  '16:9': 'cuts/not-drawn-16x9.mp4',
}
const SQUARE = { width: 720, height: 720 }

function makeStandIn({ seconds, shape }: z.infer<typeof StandInSchema>, { media }: Places) {
  const crop = shape === '1:1' ? SQUARE : undefined
  return cutFilm(readFileSync(join(media, STAND_INS[shape])), { seconds, from: 0, crop })
}

function makeSketch({ photo, ...look }: z.infer<typeof SketchSchema>, places: Places) {
  const path = photo && places.pathOf(photo)
  return drawPicture({ ...look, photo: path, font: join(places.media, 'fonts/inter.woff2') })
}
