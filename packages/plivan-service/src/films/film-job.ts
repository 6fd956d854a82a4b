import { z } from 'zod'

/** Follows each letter that is struck through, such as those of an old price. */
export const STRUCK = '\u0336'

/** Text over a finished video or picture. */
export interface TextJob {
  media: 'video' | 'image'
  /** Where the source is read from, as a path of this service. */
  source: string
  /** Whether the source fills the frame or is shown whole, as it was when the text was added. */
  fit: 'cover' | 'contain'
  /** As the editor sent them. The page checks them before it draws. */
  layers: readonly unknown[]
  edits: unknown
}

/** Where a still ad shows the product. */
export const PictureSceneSchema = z.enum(['studio', 'room', 'close', 'gift', 'above'])
export type PictureScene = z.infer<typeof PictureSceneSchema>

/** How the operator wants a film to look. Everything is optional. */
export const MannerSchema = z.object({
  tone: z.enum(['light', 'dark', 'warm', 'cool']).optional(),
  pace: z.enum(['slow', 'fast']).optional(),
  /** True for a close view of the product, false for one from further away. */
  isNear: z.boolean().optional(),
  /** Whether the film opens with a wrapped box that the product comes out of. */
  isGift: z.boolean().optional(),
  /** Whether a picture gets another background than before, even if the photo could fill it. */
  isElsewhere: z.boolean().optional(),
})
export type Manner = z.infer<typeof MannerSchema>

/** A film or a picture that is made from one photo of a product, and from a few words. */
export interface PhotoFilmJob {
  media: 'photo film'
  /** A "poster" is the still of a film. It is drawn first, for the operator's approval. */
  part: 'film' | 'poster' | 'picture'
  /** A path of this service, or null for words without a photo. */
  photo: string | null
  /** A path of this service, or null for a film without music. */
  music: string | null
  /** The shop's logo, as a path of this service. */
  logo: string | null
  width: number
  height: number
  seconds: number
  /** Varies the film, so that films of the same photo do not resemble each other. */
  look: number
  scene: PictureScene
  manner: Manner
  words: FilmWords
}

/** The words in a film that is made from a photo. */
export const FilmWordsSchema = z.object({
  /** The opening, and the sentences that follow it. */
  lines: z.array(z.string()),
  /** Where the words are placed, if the operator has asked for it. */
  place: z.enum(['top', 'middle', 'bottom']).optional(),
  /** The product's name. */
  name: z.string(),
  /** Such as "$28", or empty. */
  price: z.string(),
  /** The call to action, such as "Find it in the shop". */
  call: z.string(),
  /** The shop's name, or empty. */
  shop: z.string(),
})
export type FilmWords = z.infer<typeof FilmWordsSchema>

/** What the page that draws films is asked to make. */
export type FilmJob = TextJob | PhotoFilmJob

/** What the page has made. A picture on which something moves becomes a film. */
export const DrawnShapeSchema = z.object({
  media: z.enum(['video', 'image']),
  width: z.int().positive(),
  height: z.int().positive(),
  seconds: z.number().positive().nullable(),
})

export type DrawnShape = z.infer<typeof DrawnShapeSchema>
