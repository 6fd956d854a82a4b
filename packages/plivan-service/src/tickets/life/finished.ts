import { JsonObjectSchema } from '@plivan/contract/records/shared.ts'
import { z } from 'zod'
import { CurrentResultSchema } from '../../orders/current-result.ts'
import { readResultNote } from '../meant/read-result-note.ts'
import { resultsMeant } from '../meant/results-meant.ts'
import type { Shop } from '../shop.ts'
import { latestRequest, type TicketFile } from '../ticket-file.ts'
import { type Work, workOf } from '../work.ts'
import { shownAs } from './changing.ts'

const FinishedSchema = z.object({
  id: z.string(),
  name: z.string(),
  /** Its name in the Library. */
  title: z.string().optional(),
  media: z.enum(['video', 'image']),
  concept: z.string().nullable(),
  script: z.string().nullish(),
  /** The result's number among all results, including those that were left out. */
  nth: z.number().optional(),
  /** The result's properties, and what it was made from. */
  told: JsonObjectSchema,
})
/** A finished result of a chat, or of one of its jobs. */
export type Finished = z.infer<typeof FinishedSchema>

/** The results that were finished when the newest request came. */
export const finishedIn = (file: TicketFile): Finished[] =>
  z.array(FinishedSchema).safeParse(latestRequest(file).answers.finished).data ?? []

/** Whether everything that a chat has ordered has been made. */
export const isDelivered = (file: TicketFile) =>
  file.execution.status === 'done' && finishedIn(file).length > 0

/** The parts of a result that are needed to change it. */
export type EditedResult = Pick<Finished, 'id' | 'name' | 'told'>

/**
 * The note in a text. "The second one slower" is about one result and does not order another one.
 */
export const noteIn = (file: TicketFile, text: string) =>
  readResultNote(text, finishedIn(file)).note

/** The finished results that a text refers to, out of all of them or those in `shown`. */
export const resultsMeantIn = (
  file: TicketFile,
  text: string,
  { products }: Shop,
  shown = resultsWithProducts(file),
) => resultsMeant(text, shown, products)

/** The finished results with their products. */
export const resultsWithProducts = (file: TicketFile) =>
  finishedIn(file).map((result) => ({ ...result, product: workOfResult(result)?.product }))

const ResultOriginSchema = z.object({
  concept: z.string().nullable(),
  script: z.string().nullable(),
  /** The arguments of the plan step that made the result. */
  args: JsonObjectSchema,
})
/** The material that a result was made from, in any chat, job or round. */
export type ResultOrigin = z.infer<typeof ResultOriginSchema>

/** The work that makes one more result like this one, whatever the chat has asked for since. */
export function workOfResult(result: EditedResult): Work | undefined {
  const { earlier } = resultBefore(result)
  if (!earlier) return undefined
  const { media, product, seconds } = earlier
  return { media, count: 1, product, seconds, idea: null }
}

/** A result that the newest words change, and the work that made it. */
export function resultBefore({ told }: Pick<EditedResult, 'told'>) {
  const original = ResultOriginSchema.safeParse(told.original).data
  const { concept, script } = original ?? { concept: null, script: null }
  const work = original && workOf(original.args)
  const seconds = Number(told.seconds ?? work?.seconds)
  const earlier = work && { ...work, seconds, shown: shownAs(concept, work) }
  const present = CurrentResultSchema.safeParse(told.present).data
  const imported = typeof told.imported === 'string' ? told.imported : undefined
  return { present, concept, script, earlier, imported }
}
