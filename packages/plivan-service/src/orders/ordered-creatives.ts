import type { Creative, Shop } from '../tickets/shop.ts'
import type { Work } from '../tickets/work.ts'
import { drawnCreative, scriptOf } from './drawn-creative.ts'
import type { Order, OrderedTake } from './order.ts'

/** Appended to a take's line to identify its remakes. */
const AGAIN = ['', ' In other pictures.', ' From another side.']

/** Whether a line belongs to a take or to one of its remakes. */
export const isOfTake = (line: string | null, take: OrderedTake) =>
  AGAIN.some((again) => line === `${take.line}${again}`)

/** The lettering of pictures, and often the room, repeats after this many looks. */
const RETURNS_AFTER = 4
/** A distance between two looks at which neither repeats. */
const FAR_ENOUGH = 11

/** All ordered takes, followed by remakes of each. */
export function orderedCreatives(work: Work, order: Order, shop: Shop): Creative[] {
  // The order of a changed result has a single take, but its round may have more results.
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
