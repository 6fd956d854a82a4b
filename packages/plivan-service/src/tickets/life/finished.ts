import { JsonObjectSchema } from '@plivan/contract/records/shared.ts'
import { z } from 'zod'
import { PresentSchema } from '../../orders/present.ts'
import { resultsMeant } from '../meant/results-meant.ts'
import { spokenOf } from '../meant/spoken-of.ts'
import type { Shop } from '../shop.ts'
import { latestRequest, type TicketFile } from '../ticket-file.ts'
import { type Work, workOf } from '../work.ts'
import { shownAs, takeOf } from './changing.ts'

const FinishedSchema = z.object({
  id: z.string(),
  name: z.string(),
  /** Its name in the Library. */
  title: z.string().optional(),
  media: z.enum(['video', 'image']),
  concept: z.string().nullable(),
  script: z.string().nullish(),
  /** Its number among everything that was made, including what was left out. */
  nth: z.number().optional(),
  /** What it is like and what it was made from. */
  told: JsonObjectSchema,
})
/** A finished result of a chat, or of one of its jobs. */
export type Finished = z.infer<typeof FinishedSchema>

/** The results that were finished when the newest request came. */
export const finishedIn = (file: TicketFile): Finished[] =>
  z.array(FinishedSchema).safeParse(latestRequest(file).answers.finished).data ?? []

/** Whether everything that a chat has ordered is made. */
export const isDelivered = (file: TicketFile) =>
  file.execution.status === 'done' && finishedIn(file).length > 0

/** What a change needs to know about the result that it changes. */
export type Edited = Pick<Finished, 'id' | 'name' | 'told'>

/** The note in a text. "The second one slower" is about one result and does not order another one. */
export const noteIn = (file: TicketFile, text: string) => spokenOf(text, finishedIn(file)).note

/** The finished results that a text means, among all of them or those in `shown`. */
export const meantIn = (
  file: TicketFile,
  text: string,
  { products }: Shop,
  shown = shownIn(file),
) => resultsMeant(text, shown, products)

/** The finished results with their products. */
export const shownIn = (file: TicketFile) =>
  finishedIn(file).map((result) => ({ ...result, product: sameWork(result)?.product }))

const OriginalSchema = z.object({
  concept: z.string().nullable(),
  script: z.string().nullable(),
  /** The arguments of the plan's step that made it. */
  args: JsonObjectSchema,
})
/** What a result was made from, in whatever chat, job or round. */
export type Original = z.infer<typeof OriginalSchema>

/** The work that makes one more result like this one, whatever its chat has been about since. */
export function sameWork(result: Edited): Work | undefined {
  const { earlier } = resultBefore(result)
  if (!earlier) return undefined
  const { media, product, seconds } = earlier
  return { media, count: 1, product, seconds, idea: null }
}

/** A result that the newest words change, and the work that made it. */
export function resultBefore({ told }: Pick<Edited, 'told'>) {
  const original = OriginalSchema.safeParse(told.original).data
  const { concept, script } = original ?? { concept: null, script: null }
  const work = original && workOf(original.args)
  const seconds = Number(told.seconds ?? work?.seconds)
  const earlier = work && { ...work, seconds, shown: shownAs(concept, work) }
  const known = earlier && takeOf(concept, earlier)
  const present = PresentSchema.safeParse(told.present).data
  const imported = typeof told.imported === 'string' ? told.imported : undefined
  return { present, concept, script, earlier, known, imported }
}
