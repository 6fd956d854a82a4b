import { sumsIn } from '@plivan/contract/money.ts'
import type { Earlier } from '../orders/job.ts'
import { type Before, SECONDS_MIN } from '../orders/order.ts'
import { NOT_LISTED } from '../orders/product-callings.ts'
import type { Products } from '../orders/read-request.ts'
import { speaksOfPrices, tellsOffer } from './phrases/offer-words.ts'
import type { About } from './pieces.ts'
import { textSays, wordsSaying } from './sayings.ts'
import { means, type Sense, sensesIn } from './senses.ts'

export interface Asking {
  products: Products
  earlier?: Earlier
  before?: Before
  /** Whether a photo of the product came with the request. */
  isBesidePhoto?: boolean
  /** Earlier texts in the chat that may name a price, the newest first. */
  told?: readonly (string | undefined)[]
}

/** Collects everything that the readers of phrases need to know about a text. */
export function aboutOf(text: string, asking: Asking): About {
  const { products, earlier, before = { seconds: SECONDS_MIN }, isBesidePhoto = false } = asking
  const made = earlier?.jobs.reduce((sum, { count }) => sum + count, 0) ?? 0
  const isNew = made === 0
  const shown = earlier?.jobs.flatMap(({ product }) => product ?? []) ?? []
  // In "a video of this and one of the lamp", "this" is a product that only a photo can show.
  const things = isBesidePhoto || isNew ? wordsSaying('thisToo', text) : []
  // "The mug" on a photo may be another one than the shop's.
  const isWholeOnly =
    isBesidePhoto && [...shown, ...things].length === 0 && !textSays('andOneOf', text)
  const senses = sensesIn(text, products, { isWholeOnly }).map((sense): Sense =>
    things.some(({ from }) => from === sense.from) ? { ...sense, is: 'product', means: {} } : sense,
  )
  const told = [...(asking.told ?? []), before.price]
  return {
    text,
    senses,
    isNew,
    made,
    hasOffer: tellsOffer(senses),
    before,
    shown,
    isOrder: senses.some((sense) => means(sense, 'media')),
    isBesidePhoto: isBesidePhoto && isNew,
    isPriced: speaksOfPrices(senses, told),
    isPriceTold: earlier?.isPriceTold ?? false,
    stock: products.map(({ slug }) => slug).filter((slug) => slug !== NOT_LISTED),
    sign: signOf([text, ...told, ...products.map(({ price }) => price)]),
    lastSum: lastSumOf(told),
  }
}

/**
 * The newest price in these texts, which may be written without a currency sign. Empty if there is
 * none.
 */
const lastSumOf = (told: readonly (string | undefined)[]) =>
  told.flatMap((text = '') =>
    /^\d[\d.,]*$/.test(text) ? text : sumsIn(text).map(({ sum }) => sum),
  )[0] ?? ''

/** The shop's currency sign, for prices that were written without one. */
function signOf(sums: readonly (string | number | null | undefined)[]) {
  const [first] = sums.flatMap((sum) => sumsIn(String(sum ?? '')))
  return first?.sign ?? ''
}
