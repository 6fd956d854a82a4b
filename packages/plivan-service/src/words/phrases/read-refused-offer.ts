import type { Offer } from '../../orders/offer.ts'
import type { Reader } from '../pieces.ts'
import { means, type Sense, isWord } from '../senses.ts'
import { readOccasion, readUntil } from './read-day.ts'
import { readOffer } from './read-offer.ts'

const isSkipped = (sense?: Sense) =>
  means(sense, 'the', 'a', 'say', 'more', 'make') || isWord(sense, 'any', 'put')

/** "No free shipping", "drop the 20% off" and "not for Easter" take back an earlier offer. */
export const readRefusedOffer: Reader = (start, about) => {
  const { senses } = about
  if (!means(senses[start], 'refuse', 'isNot')) return undefined
  let at = start + 1
  while (isSkipped(senses[at])) at += 1
  // "Remove the discount", "don't put any sale on it"
  if (senses[at]?.plain === 'discount' || means(senses[at], 'sale'))
    return takenBack(at + 1, { saved: '' })
  const read = readOffer(at, about) ?? readOccasion(at, about)
  const said = read?.says.find(({ is }) => is === 'offer')
  if (!read || said?.is !== 'offer' || said.offer.until) return undefined
  const { occasion } = said.offer
  const days = senses.slice(0, start).flatMap((sense) => sense.means.occasion ?? [])
  // "For Easter, not Christmas"
  if (occasion && days.some((day) => day !== occasion)) return undefined
  // "30%, not 20%"
  const isCorrected = said.offer.saved && senses.slice(0, start).some(({ is }) => is === 'percent')
  // "Not 20% off until Sunday"
  const until = readUntil(read.to, about)
  const to = until?.says.some(({ is }) => is === 'offer') ? until.to : read.to
  return isCorrected ? { to, says: [{ is: 'talk' }] } : takenBack(to, said.offer)
}

const takenBack = (to: number, told: Offer) => ({
  to,
  says: [
    {
      is: 'offer' as const,
      offer: {
        ...Object.fromEntries(Object.keys(told).map((key) => [key, undefined])),
        ...(told.saved !== undefined && { until: undefined }),
      },
    },
  ],
})
