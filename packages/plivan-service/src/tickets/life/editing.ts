import { JsonObjectSchema } from '@plivan/contract/records/shared.ts'
import { z } from 'zod'
import { OrderedShapeSchema } from '../../media/made/made-files.ts'
import { type Order, USUAL_SIDE, type Wishes } from '../../orders/order.ts'
import { USUAL_SHAPE } from '../../orders/own-product.ts'
import { type Present, PresentSchema, whyUndone } from '../../orders/why-undone.ts'
import { meantResults } from '../meant-results.ts'
import type { Shop } from '../shop.ts'
import { editedResult, latestRequest, openRequests, type TicketFile } from '../ticket-file.ts'
import { type Work, workOf, workOfRun } from '../work.ts'
import { askedIn } from './asked-in.ts'
import { changedLine, presentResult, takeOf, type Told, wishesIn } from './changing.ts'
import { photoOfRequest } from './photographed.ts'

/** Whether everything that a chat has ordered is made. */
export const isDelivered = ({ execution, variants }: TicketFile) =>
  execution.status === 'done' && variants.some(({ saved }) => saved)

/**
 * The finished results that the newest words change: the one that they quote or name by its place, or
 * all of them.
 */
export function changedResults(file: TicketFile, shop: Shop): string[] {
  const quoted = editedResult(file)
  if (quoted !== undefined) return [quoted]
  if (shop.isPast || !isDelivered(file) || asksAnew(file, shop)) return []
  const { variantIds } = meantResults(openRequests(file).map(textOf).join('\n'), savedIn(file))
  return file.variants.filter(({ id }) => variantIds.includes(id)).map(({ name }) => name)
}

/** Whether the open requests leave the finished results as they are, and order something else. */
export function asksAnew(file: TicketFile, shop: Shop) {
  const open = openRequests(file)
  const requests = file.requests.map((request) =>
    open.includes(request) ? { ...request, text: noteIn(file, textOf(request)) } : request,
  )
  return askedIn({ ...file, requests }, shop).isNew
}

/** "The second one slower" is a note about one result, and no order of another one. */
const noteIn = (file: TicketFile, text: string) => meantResults(text, savedIn(file)).note

const textOf = ({ text }: TicketFile['requests'][number]) => text
const savedIn = ({ variants }: TicketFile) =>
  variants.filter(({ saved }) => saved).map(({ id }) => id)

const OriginalSchema = z.object({
  concept: z.string().nullable(),
  script: z.string().nullable(),
  /** Of the plan's step that made it. */
  args: JsonObjectSchema,
})
/** What a quoted result was made from, in whatever chat, job or round. */
export type Original = z.infer<typeof OriginalSchema>

/** One result like that which the newest words quote, whatever its chat has spoken of since. */
export function quotedWork(file: TicketFile): Work | undefined {
  const original = originalIn(file)
  const work = original && workOf(original.args)
  if (!work) return undefined
  const { media, product } = work
  const { seconds = work.seconds } = latestRequest(file).answers
  return { media, count: 1, product, seconds: Number(seconds), idea: null }
}

const originalIn = (file: TicketFile) =>
  OriginalSchema.safeParse(latestRequest(file).answers.original).data

/** A result that the newest words change, and the work that made it. */
function resultBefore(file: TicketFile, edited: string) {
  const original = originalIn(file)
  const result = original ? undefined : file.variants.findLast(({ name }) => name === edited)
  const { concept, script } = original ?? result ?? { concept: null, script: null }
  const earlier = original ? workOf(original.args) : workOfRun(file)
  const known = earlier && takeOf(concept, earlier)
  const item = PresentSchema.safeParse(latestRequest(file).answers.present).data
  return { result, item, concept, script, earlier, known }
}

/** A result as it is, and as a plan that waits would change it. */
export function presentIn(file: TicketFile, edited: string, shop: Shop): Present | undefined {
  const { result, item, concept, script, earlier, known } = resultBefore(file, edited)
  const present = result && earlier ? presentResult(result, earlier, shop) : item
  if (!present || !earlier) return present
  const told = { line: concept ?? '', script: script ?? '', ...known }
  const planned = wishesOf(changesAsked(file, shop).slice(0, -1), told, earlier, shop)
  return { ...present, wishes: { ...known?.wishes, ...present.wishes }, planned }
}

/** What is asked of the results in all open requests. What was refused belongs to no plan. */
export const changesAsked = (file: TicketFile, shop: Shop) =>
  openRequests(file)
    .map((request) => noteIn(file, textOf(request)))
    .filter((text, at, { length }) => at === length - 1 || !whyUndone(text, shop.products))

const wishesOf = (changes: string[], told: Told, work: Work, shop: Shop) =>
  changes.reduce<Wishes>((all, text) => {
    const now = { ...told, wishes: { ...told.wishes, ...all } }
    return { ...all, ...wishesIn(text, now, work, shop) }
  }, {})

/**
 * The work of a round that changes finished results and nothing else. Undefined when it is for something
 * new, as after "another one".
 */
export function editsOf(file: TicketFile, work: Work, edited: string[], shop: Shop) {
  const edits = edited.map((name) => editOf(file, work, name, shop))
  const [first] = edits
  if (!first || shop.isPast || editedResult(file) !== undefined) return first
  const takes = edits.flatMap(({ order }) => order?.takes ?? [])
  return first.order && takes.length === edits.length
    ? { ...first, count: edits.length, order: { ...first.order, takes } }
    : undefined
}

function editOf(file: TicketFile, work: Work, edited: string, shop: Shop): Work {
  const { item, concept, script: written, earlier, known } = resultBefore(file, edited)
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
  const shape = item?.wishes.shape ?? OrderedShapeSchema.safeParse(ready?.ratio).data
  const order: Order = {
    shape: earlier?.order?.shape ?? shape ?? USUAL_SHAPE,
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
