import { z } from 'zod'

/** The combining character that strikes through the letter before it, as in an old price. */
export const STRUCK = '\u0336'

/** A job that draws text over a finished video or picture. */
export interface TextJob {
  media: 'video' | 'image'
  /** The path of the source file on this service. */
  source: string
  /**
   * Whether the source fills the frame and is cropped, or is shown whole, as it was in the editor.
   */
  fit: 'cover' | 'contain'
  /** The layers and edits as the editor sent them. The page validates them before drawing. */
  layers: readonly unknown[]
  edits: unknown
}

/** The setting in which a still ad shows the product. */
export const PictureSceneSchema = z.enum(['studio', 'room', 'close', 'gift', 'above'])
export type PictureScene = z.infer<typeof PictureSceneSchema>

/** How the operator wants a film to look. All settings are optional. */
export const MannerSchema = z.object({
  tone: z.enum(['light', 'dark', 'warm', 'cool']).optional(),
  pace: z.enum(['slow', 'fast']).optional(),
  /** True for a close-up of the product, false for a view from further away. */
  isNear: z.boolean().optional(),
  /** Whether the film opens with a wrapped box that the product comes out of. */
  isGift: z.boolean().optional(),
  /**
   * Whether the operator wants another setting. A photo that could fill a still ad is then shown in
   * a room.
   */
  isElsewhere: z.boolean().optional(),
})
export type Manner = z.infer<typeof MannerSchema>

/** A film or picture that is made from a product photo and a few words. */
export interface PhotoFilmJob {
  media: 'photo film'
  /** A "poster" is the still of a film. It is drawn first, for the operator's approval. */
  part: 'film' | 'poster' | 'picture'
  /** The photo's path on this service, or null for words without a photo. */
  photo: string | null
  /** The music's path on this service, or null for a film without music. */
  music: string | null
  /** The path of the shop's logo on this service. */
  logo: string | null
  width: number
  height: number
  seconds: number
  /** A seed that varies the film, so that films of the same photo look different. */
  look: number
  scene: PictureScene
  manner: Manner
  words: FilmWords
}

/** The words in a film that is made from a photo. */
export const FilmWordsSchema = z.object({
  /** The opening line and the sentences that follow it. */
  lines: z.array(z.string()),
  /** The position of the words, if the operator has asked for one. */
  place: z.enum(['top', 'middle', 'bottom']).optional(),
  /** The product's name. */
  name: z.string(),
  /** The price, such as "$28", or empty. */
  price: z.string(),
  /** The call to action, such as "Find it in the shop". */
  call: z.string(),
  /** The shop's name, or empty. */
  shop: z.string(),
})
export type FilmWords = z.infer<typeof FilmWordsSchema>

/** A job for the page that draws films. */
export type FilmJob = TextJob | PhotoFilmJob

/** The properties of the drawn file. A picture with animated layers becomes a film. */
export const DrawnShapeSchema = z.object({
  media: z.enum(['video', 'image']),
  width: z.int().positive(),
  height: z.int().positive(),
  seconds: z.number().positive().nullable(),
})

export type DrawnShape = z.infer<typeof DrawnShapeSchema>
