import { z } from 'zod'

/** What the page that draws films is asked to make. */
export interface FilmJob {
  media: 'video' | 'image'
  /** Where the source is read from, as a path of this service. */
  source: string
  /** Whether the source fills the frame or shows whole, as it did when the text was put on it. */
  fit: 'cover' | 'contain'
  /** As the editor sent them. The page checks them before it draws. */
  layers: readonly unknown[]
  edits: unknown
}

/** What it has made. A picture on which something moves becomes a film. */
export const DrawnShapeSchema = z.object({
  media: z.enum(['video', 'image']),
  width: z.int().positive(),
  height: z.int().positive(),
  seconds: z.number().positive().nullable(),
})

export type DrawnShape = z.infer<typeof DrawnShapeSchema>
