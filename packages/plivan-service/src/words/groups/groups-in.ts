import type { Piece } from '../pieces.ts'
import { nothingTold, type Spoken, tell, type Told } from './group.ts'
import { hearIt, hearProduct } from './hear-product.ts'
import { hearSign } from './hear-sign.ts'
import { hearThing } from './hear-thing.ts'
import { beginHearing, lastGroup, settle } from './hearing.ts'
import { leadsToPlace } from './joining.ts'
import { shareTrailingWishes } from './share-trailing-wishes.ts'

/**
 * Groups the pieces that belong together. A look belongs to the nearest thing, unless it is for
 * everything.
 */
export function groupsIn(pieces: readonly Piece[]): Spoken {
  const hearing = beginHearing(pieces)
  const { spoken } = hearing
  /** The last thing. The look in "a square video" was read together with it. */
  let thing: { told: Told; to: number; isChosen: boolean } | undefined
  let price: Told | undefined
  for (const [at, piece] of pieces.entries()) {
    // In "The second one is for YouTube", the purpose is a wish and does not show which result is
    // meant.
    const isPurpose =
      piece.is === 'wish' && piece.isPurpose && thing?.to === piece.from && !thing.isChosen
    const own = thing?.to === piece.to || isPurpose ? thing?.told : undefined
    const next = pieces[at + 1]
    const nearest = () => (leadsToPlace(at, hearing) ? hearing.ahead : hearing.near)
    if (piece.is === 'sign') hearSign(piece.sign, at, hearing)
    else if (piece.is === 'thing')
      thing = {
        told: hearThing(piece.thing, at, hearing),
        to: piece.to,
        isChosen: piece.thing.nth !== undefined,
      }
    else if (piece.is === 'product') hearProduct(piece.slugs, at, hearing, price)
    else if (piece.is === 'mention') spoken.mentioned.push(piece.slugs)
    else if (piece.is === 'talk' && piece.media) spoken.media = piece.media
    else if (piece.is === 'it') hearIt(at, hearing)
    else if (piece.is === 'wish') tell(own ?? nearest(), piece)
    else if (piece.is === 'line') {
      // "It says “Hot”, sorry, “Cold”"
      if (hearing.signs.has('correct')) spoken.lines.pop()
      tell(own ?? nearest(), { lines: [piece.line] })
    } else if (piece.is === 'offer' && !own && piece.offer.price && next?.is === 'product') {
      // "The $20 mug"
      price = { ...nothingTold(), offer: piece.offer }
      continue
    } else if (piece.is === 'offer') {
      // "Put the price on the first one"
      const isShown = piece.offer.isPriceShown && leadsToPlace(at, hearing)
      tell(own ?? (isShown ? hearing.ahead : hearing.nearOffer), piece)
    }
    price = undefined
    const group = lastGroup(hearing)
    if (group && piece.is !== 'sign' && piece.is !== 'talk') group.to = at
  }
  settle(hearing)
  shareTrailingWishes(spoken.groups)
  return spoken
}
