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
  /** Its place among all that was made, also what was left out. */
  nth: z.number().optional(),
  /** How it is and what it was made from. */
  told: JsonObjectSchema,
})
/** A finished result of a chat, or of one of its jobs. */
export type Finished = z.infer<typeof FinishedSchema>

/** What was there when the newest words came. */
export const finishedIn = (file: TicketFile): Finished[] =>
  z.array(FinishedSchema).safeParse(latestRequest(file).answers.finished).data ?? []

/** Whether everything that a chat has ordered is made. */
export const isDelivered = (file: TicketFile) =>
  file.execution.status === 'done' && finishedIn(file).length > 0

/** What a change must know of the result that it changes. */
export type Edited = Pick<Finished, 'id' | 'name' | 'told'>

/** "The second one slower" is a note about one result, and no order of another one. */
export const noteIn = (file: TicketFile, text: string) => spokenOf(text, finishedIn(file)).note

/** The finished results that words mean, or some of them that are in question. */
export const meantIn = (
  file: TicketFile,
  text: string,
  { products }: Shop,
  shown = shownIn(file),
) => resultsMeant(text, shown, products)

/** The finished results with what they show. */
export const shownIn = (file: TicketFile) =>
  finishedIn(file).map((result) => ({ ...result, product: sameWork(result)?.product }))

const OriginalSchema = z.object({
  concept: z.string().nullable(),
  script: z.string().nullable(),
  /** Of the plan's step that made it. */
  args: JsonObjectSchema,
})
/** What a result was made from, in whatever chat, job or round. */
export type Original = z.infer<typeof OriginalSchema>

/** One result like the one before, whatever its chat has spoken of since. */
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
