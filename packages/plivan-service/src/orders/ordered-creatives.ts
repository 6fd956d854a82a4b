import type { Creative, Shop } from '../tickets/shop.ts'
import type { Work } from '../tickets/work.ts'
import { drawnCreative, scriptOf } from './drawn-creative.ts'
import type { Order, OrderedTake } from './order.ts'

/** How a result that is made again differs, for whoever reads its idea. */
const AGAIN = ['', ' In other pictures.', ' From another side.']

/** Whether a line is that of a take, or of another one in its place. */
export const isOfTake = (line: string | null, take: OrderedTake) =>
  AGAIN.some((again) => line === `${take.line}${again}`)

/** Four looks later a picture has the same letters again, and often the same room. */
const RETURNS_AFTER = 4
/** Neither comes back after so many. */
const FAR_ENOUGH = 11

/** Everything that was ordered, in its order, and then other takes of each. */
export function orderedCreatives(work: Work, order: Order, shop: Shop): Creative[] {
  // One that was changed stands among others.
  const length = Math.max(order.takes.length, work.count)
  const apart = length % RETURNS_AFTER === 0 ? FAR_ENOUGH : length
  const shown = work.shown ?? shop.product(work.product)
  return AGAIN.flatMap((again, round) =>
    order.takes.map((take, at) => {
      const look = (order.look ?? 0) + at + round * apart
      const own = shown ?? { name: take.name, price: '', photo: null }
      return {
        product: work.product,
        title: take.name,
        line: `${take.line}${again}`,
        script: scriptOf(take, own),
        hasWords: false,
        ...drawnCreative(own, { work, take, order, look }, shop),
      }
    }),
  )
}
