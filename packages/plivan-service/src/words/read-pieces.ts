import { readBorrowed } from './phrases/read-borrowed.ts'
import { readCurrency } from './phrases/read-currency.ts'
import { readOccasion } from './phrases/read-day.ts'
import { readFiller, readOrDeal } from './phrases/read-filler.ts'
import { readLine } from './phrases/read-line.ts'
import { readLook } from './phrases/read-look.ts'
import { readMusic } from './phrases/read-music.ts'
import { readOffer } from './phrases/read-offer.ts'
import { readBothWays, readOther } from './phrases/read-other.ts'
import { readPrice } from './phrases/read-price.ts'
import { readIt, readProduct, readStock } from './phrases/read-product.ts'
import { readPutOff } from './phrases/read-put-off.ts'
import { readRefusedOffer } from './phrases/read-refused-offer.ts'
import { readAbsent, readLeftOut, readNoWords, readWithout } from './phrases/read-refused.ts'
import { readSeconds } from './phrases/read-seconds.ts'
import { readPriceWord, readShownPrice } from './phrases/read-shown-price.ts'
import { readSign } from './phrases/read-sign.ts'
import { readTalk } from './phrases/read-talk.ts'
import type { About, Piece, Read, Reader } from './pieces.ts'
import { readSome } from './thing/read-some.ts'
import { readThing } from './thing/read-thing.ts'

/** Tried in this order at each word. The first reader that understands the words wins. */
const READERS: readonly Reader[] = [
  readCurrency,
  readPutOff,
  readTalk,
  readBorrowed,
  readOrDeal,
  readBothWays,
  readOther,
  readAbsent,
  readLeftOut,
  readNoWords,
  readWithout,
  readRefusedOffer,
  readOffer,
  readPrice,
  readShownPrice,
  readSome,
  readThing,
  readOccasion,
  readLine,
  readMusic,
  readSeconds,
  readLook,
  readProduct,
  readStock,
  readIt,
  readPriceWord,
  readSign,
  readFiller,
]

/**
 * Reads a text from the first word to the last. Words that no reader understands become unknown
 * pieces.
 */
export function piecesOf(about: About): Piece[] {
  const pieces: Piece[] = []
  const { senses } = about
  for (let at = 0; at < senses.length;) {
    const read = firstOf(at, about)
    for (const said of read.says) pieces.push({ from: at, to: read.to, ...said })
    at = read.to
  }
  return pieces
}

function firstOf(at: number, about: About): Read {
  for (const reader of READERS) {
    const read = reader(at, about)
    if (read) return read
  }
  return { to: at + 1, says: [{ is: 'unknown' }] }
}
