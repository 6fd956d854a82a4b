import type { DesignWords } from '../../entry/layer.ts'
import type { DerivedWords } from '../../kit-scripts/kit.ts'
import { cap } from '../texts.ts'

const OFFER =
  /^\s*(?:(?<pre>up to|only|from|save|extra|just)\s+)?(?<big>\$?\d+(?:[.,]\d+)?%?|free|bogo|new)(?=\s|$)\s*(?<post>.*)$/is
const NUMBER = /^(?<numCur>\$?)(?<numVal>\d+(?:[.,]\d+)?)(?<numPct>%?)$/

/** Extends the typed words with the values that looks derive from them. */
export function derive(words: DesignWords): DerivedWords {
  const { offer = '', event = '', sentence = '', line = '', hook = '' } = words
  const { pre = '', big = offer, post = '' } = OFFER.exec(offer)?.groups ?? {}
  const number = NUMBER.exec(big)?.groups
  const { numCur = '', numVal = '', numPct = '' } = number ?? {}
  return {
    ...words,
    pre,
    big,
    post,
    isNum: number !== undefined,
    numCur,
    numVal,
    numPct,
    offerCap: cap(offer),
    eventShort: event.replace(/^the\s+/i, ''),
    eventCap: cap(event),
    sentenceCap: cap(sentence),
    lineCap: cap(line),
    hookCap: cap(hook),
  }
}
