import { z } from 'zod'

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

/** A film made from one photo of a product, and from a few words. */
export interface PhotoFilmJob {
  media: 'photo film'
  /** Its still is drawn first, for the operator's approval. */
  part: 'film' | 'poster'
  /** A path of this service. Without a photo the words stand alone. */
  photo: string | null
  /** A film of the same length, whose music it takes. */
  music: string
  width: number
  height: number
  seconds: number
  /** Films of the same photo with different looks do not resemble each other. */
  look: number
  words: FilmWords
}

/** The words in a film that is made from a photo. */
export const FilmWordsSchema = z.object({
  /** The opening, and the sentences that follow it. */
  lines: z.array(z.string()),
  /** The product's name. */
  name: z.string(),
  /** Such as "$28", or empty. */
  price: z.string(),
  /** What to do now, such as "Find it in the shop". */
  call: z.string(),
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
