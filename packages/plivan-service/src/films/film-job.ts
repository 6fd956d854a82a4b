import { z } from 'zod'

/** Follows each letter that is struck through, such as those of an old price. */
export const STRUCK = '\u0336'

/** Text over a finished video or picture. */
export interface TextJob {
  media: 'video' | 'image'
  /** Where the source is read from, as a path of this service. */
  source: string
  /** Whether the source fills the frame or shows whole, as it did when the text was put on it. */
  fit: 'cover' | 'contain'
  /** As the editor sent them. The page checks them before it draws. */
  layers: readonly unknown[]
  edits: unknown
}

/** Where a still ad shows the product. */
export const PictureSceneSchema = z.enum(['studio', 'room', 'close', 'gift', 'above'])
export type PictureScene = z.infer<typeof PictureSceneSchema>

/** How a film looks, when somebody has said it. */
export const MannerSchema = z.object({
  tone: z.enum(['light', 'dark', 'warm', 'cool']).optional(),
  pace: z.enum(['slow', 'fast']).optional(),
  /** The product fills the picture, or is seen from further away. */
  isNear: z.boolean().optional(),
  /** It begins with a wrapped box, out of which the product comes. */
  isGift: z.boolean().optional(),
  /** A picture has another background than before, also where the photo could fill it. */
  isElsewhere: z.boolean().optional(),
})
export type Manner = z.infer<typeof MannerSchema>

/** A film or a picture that is made from one photo of a product, and from a few words. */
export interface PhotoFilmJob {
  media: 'photo film'
  /** The still of a film is drawn first, for the operator's approval. */
  part: 'film' | 'poster' | 'picture'
  /** A path of this service. Without a photo the words stand alone. */
  photo: string | null
  /** A path of this service, or null for a film without music. */
  music: string | null
  /** The shop's logo, as a path of this service. */
  logo: string | null
  width: number
  height: number
  seconds: number
  /** Films of the same photo with different looks do not resemble each other. */
  look: number
  scene: PictureScene
  manner: Manner
  words: FilmWords
}

/** The words in a film that is made from a photo. */
export const FilmWordsSchema = z.object({
  /** The opening, and the sentences that follow it. */
  lines: z.array(z.string()),
  /** Where the words stand, when somebody has said it. */
  place: z.enum(['top', 'middle', 'bottom']).optional(),
  /** The product's name. */
  name: z.string(),
  /** Such as "$28", or empty. */
  price: z.string(),
  /** What to do now, such as "Find it in the shop". */
  call: z.string(),
  /** The shop's name, or empty. */
  shop: z.string(),
})
export type FilmWords = z.infer<typeof FilmWordsSchema>

/** What the page that draws films is asked to make. */
export type FilmJob = TextJob | PhotoFilmJob

/** What it has made. A picture on which something moves becomes a film. */
export const DrawnShapeSchema = z.object({
  media: z.enum(['video', 'image']),
  width: z.int().positive(),
  height: z.int().positive(),
  seconds: z.number().positive().nullable(),
})

export type DrawnShape = z.infer<typeof DrawnShapeSchema>
