import { JsonObjectSchema } from '@plivan/contract/records/shared.ts'
import { z } from 'zod'
import { OrderedShapeSchema } from '../../media/made/made-files.ts'
import { type Order, USUAL_SIDE, type Wishes } from '../../orders/order.ts'
import { USUAL_SHAPE } from '../../orders/own-product.ts'
import { type Present, PresentSchema, whyUndone } from '../../orders/why-undone.ts'
import type { Shop } from '../shop.ts'
import {
  editedResult,
  latestRequest,
  openRequests,
  planBefore,
  type TicketFile,
} from '../ticket-file.ts'
import { type Work, workOf, workOfRun } from '../work.ts'
import { askedIn } from './asked-in.ts'
import { changedLine, presentResult, takeOf, type Told, wishesIn } from './changing.ts'
import { photoOfRequest } from './photographed.ts'

/** Whether everything that a chat has ordered is made. */
export const isDelivered = ({ execution, variants }: TicketFile) =>
  execution.status === 'done' && variants.some(({ saved }) => saved)

/** The finished result that the newest words change: the one that they quote, or the only one there is. */
export function changedResult(file: TicketFile, shop: Shop) {
  const quoted = editedResult(file)
  if (quoted !== undefined || shop.isPast || !isDelivered(file)) return quoted
  // Words about a plan for something new mean that.
  if (planBefore(file)?.change === null) return undefined
  const [only, another] = file.variants.filter(({ saved }) => saved)
  return only && !another && !askedIn(file, shop).isNew ? only.name : undefined
}

const OriginalSchema = z.object({
  concept: z.string().nullable(),
  script: z.string().nullable(),
  /** Of the plan's step that made it. */
  args: JsonObjectSchema,
})
/** What a result of another chat was made from. */
export type Original = z.infer<typeof OriginalSchema>

/** The result that the newest words change, and the work that made it. */
function resultBefore(file: TicketFile, edited: string) {
  const original = OriginalSchema.safeParse(latestRequest(file).answers.original).data
  const result = file.variants.findLast(({ name }) => name === edited)
  const { concept, script } = result ?? original ?? { concept: null, script: null }
  const earlier = workOfRun(file) ?? (original && workOf(original.args))
  return { result, concept, script, earlier, known: earlier && takeOf(concept, earlier) }
}

/** That result as it is, and as a plan that waits would change it. */
export function presentIn(file: TicketFile, shop: Shop): Present | undefined {
  const { answers } = latestRequest(file)
  const before = resultBefore(file, changedResult(file, shop) ?? '')
  const { result, concept, script, earlier, known } = before
  const item = PresentSchema.safeParse(answers.present).data
  const present = result && earlier ? presentResult(result, earlier, shop) : item
  if (!present || !earlier) return present
  const told = { line: concept ?? '', script: script ?? '', ...known }
  const planned = wishesOf(changesAsked(file, shop).slice(0, -1), told, earlier, shop)
  return { ...present, wishes: { ...known?.wishes, ...present.wishes }, planned }
}

/** What is asked of the result in all open requests. What was refused belongs to no plan. */
export const changesAsked = (file: TicketFile, shop: Shop) =>
  openRequests(file)
    .map(({ text }) => text)
    .filter((text, at, { length }) => at === length - 1 || !whyUndone(text, shop.products))

const wishesOf = (changes: string[], told: Told, work: Work, shop: Shop) =>
  changes.reduce<Wishes>((all, text) => {
    const now = { ...told, wishes: { ...told.wishes, ...all } }
    return { ...all, ...wishesIn(text, now, work, shop) }
  }, {})

/** The work of a round that changes one finished result and nothing else. */
export function editOf(file: TicketFile, work: Work, edited: string, shop: Shop): Work {
  const { concept, script: written, earlier, known } = resultBefore(file, edited)
  const ready = shop.creatives(work.media, work.product).find(({ title }) => title === edited)
  const line = known?.line ?? concept ?? ready?.line ?? edited
  const script = written ?? ready?.script ?? ''
  const told = { line, script, ...known }
  const wishes = wishesOf(changesAsked(file, shop), told, work, shop)
  const one = { ...work, count: 1 }
  const isPlain = Object.keys(wishes).length === 0
  const photo = photoOfRequest(file)
  if (shop.isPast || (isPlain && !photo && shop.isStocked(work.product))) return one
  const product = shop.product(work.product)
  const shown = earlier?.shown ??
    (product && { name: product.name, price: product.price, photo: product.photo }) ?? {
      name: edited,
      price: '',
      photo: null,
    }
  const order: Order = {
    shape: earlier?.order?.shape ?? OrderedShapeSchema.safeParse(ready?.ratio).data ?? USUAL_SHAPE,
    side: earlier?.order?.side ?? USUAL_SIDE,
    words: earlier?.order?.words ?? '',
    takes: [
      {
        name: edited,
        script,
        ...known,
        hook: known?.hook ?? line,
        line: isPlain ? line : changedLine(line, wishes),
        wishes: { ...known?.wishes, ...wishes },
      },
    ],
  }
  return {
    ...one,
    seconds: wishes.seconds ?? work.seconds,
    order,
    shown: { ...shown, ...(photo && { photo }), ...(wishes.price && { price: wishes.price }) },
  }
}
