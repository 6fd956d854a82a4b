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

/** The server marks what is bold with double asterisks. */
export const richOf = (text: string): RichParts =>
  text
    .split(/\*\*(.+?)\*\*/)
    .map((part, at) => (at % 2 === 1 ? { b: part } : part))
    .filter((part) => part !== '')
