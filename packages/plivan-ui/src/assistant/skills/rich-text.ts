import { z } from 'zod'

/** One line of the assistant: plain and bold words, and links inside the application. */
export const RichPartsSchema = z.array(
  z.union([
    z.string(),
    z.object({ b: z.string() }),
    z.object({ link: z.string(), route: z.string() }),
  ]),
)
export type RichParts = z.infer<typeof RichPartsSchema>

export const plainText = (line: RichParts) =>
  line
    .map((part) => {
      if (typeof part === 'string') return part
      return 'b' in part ? part.b : part.link
    })
    .join('')

/** Parses the server's text, in which double asterisks mark bold words. */
export const richOf = (text: string): RichParts =>
  text
    .split(/\*\*(.+?)\*\*/)
    .map((part, at) => (at % 2 === 1 ? { b: part } : part))
    .filter((part) => part !== '')
