import { JsonObjectSchema } from '@plivan/contract/records/shared.ts'
import { z } from 'zod'
import { OrderedShapeSchema } from '../../media/made/made-files.ts'
import { type Order, USUAL_SIDE, type Wishes } from '../../orders/order.ts'
import { USUAL_SHAPE } from '../../orders/own-product.ts'
import type { Shop } from '../shop.ts'
import { editedResult, latestRequest, type TicketFile } from '../ticket-file.ts'
import { type Work, workOf, workOfRun } from '../work.ts'
import { askedIn } from './asked-in.ts'
import { changedLine, takeOf, wishesIn } from './changing.ts'
import { photoOfRequest } from './photographed.ts'
import { workFromItem } from './work-from-item.ts'

/** Whether everything that a chat has ordered is made. */
export const isDelivered = ({ execution, variants }: TicketFile) =>
  execution.status === 'done' && variants.some(({ saved }) => saved)

/** The finished result that the newest words change: the one that they quote, or the only one there is. */
export function changedResult(file: TicketFile, shop: Shop) {
  const quoted = editedResult(file)
  if (quoted !== undefined || shop.isPast || !isDelivered(file)) return quoted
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

/** The work of a round that changes one finished result and nothing else. */
export function editOf(file: TicketFile, work: Work, edited: string, shop: Shop): Work {
  const { text, answers } = latestRequest(file)
  const original = OriginalSchema.safeParse(answers.original).data
  const variant = file.variants.findLast(({ name }) => name === edited) ?? original
  const earlier = workOfRun(file) ?? (original && workOf(original.args))
  const known = variant && earlier && takeOf(variant.concept, earlier)
  const ready = shop.creatives(work.media, work.product).find(({ title }) => title === edited)
  const line = known?.line ?? variant?.concept ?? ready?.line ?? edited
  const script = variant?.script ?? ready?.script ?? ''
  const { seconds: asked, ...others } = wishesIn(text, { line, script, ...known }, work, shop)
  // What was ordered at a price may not become longer.
  const seconds = asked && workFromItem(file) && asked > work.seconds ? undefined : asked
  const wishes: Wishes = { ...others, ...(seconds && { seconds }) }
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
