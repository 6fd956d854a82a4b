import type { Products } from '../../orders/read-request.ts'
import { ordersNothing } from '../../orders/why-impossible.ts'
import { isPause, means, sensesIn } from '../../words/senses.ts'
import { changesNothing } from '../life/message-intent.ts'
import type { Shown } from './namings.ts'
import { resultsMeant } from './results-meant.ts'

/**
 * Splits a message into notes on different results, as in "The lamp brighter, the mug slower" and
 * "first one slower second one brighter". The message stays whole if its parts do not name their
 * results.
 */
export function notesByResult<Some extends Shown>(
  written: string,
  shown: readonly Some[],
  products: Products,
) {
  const meant = { text: written, ...resultsMeant(written, shown, products) }
  if (meant.results.length > 0) return [meant]
  const text = meant.numbered
  const all = text === written ? meant : { text, ...resultsMeant(text, shown, products) }
  const senses = sensesIn(text, [])
  const pauses = senses.filter((sense) => isPause(sense))
  const ands = senses.filter((sense) => isPause(sense) || means(sense, 'and'))
  const names = all.starts.map((at) => ({ from: at, to: at }))
  const ways = [pauses, ands, names].map((cuts) => notesBetween(cuts, text, shown, products))
  return ways.find(({ length }) => length > 0) ?? [all]
}

/**
 * Splits a text at the `cuts` into notes. Returns an empty list unless each note clearly names its
 * results.
 */
function notesBetween<Some extends Shown>(
  cuts: readonly { from: number; to: number }[],
  text: string,
  shown: readonly Some[],
  products: Products,
) {
  const before: Some[] = []
  const notes = [{ to: 0 }, ...cuts]
    .map(({ to }, nth) => text.slice(to, cuts[nth]?.from).trim())
    .filter((note) => !changesNothing(note))
    .map((note) => {
      const meant = resultsMeant(note, shown, products, before)
      if (meant.named.size > 0) before.push(...meant.results)
      return { text: note, ...meant }
    })
    // Drops remarks such as "Hi" and "nearly there!".
    .filter((each) => each.named.size > 0 || each.isOfAll || !ordersNothing(each.text, products))
  const named = notes.flatMap(({ results }) => results)
  const others = shown.filter((each) => !named.includes(each))
  const apart = notes.map((each) => (each.isOther ? { ...each, results: others } : each))
  const isClear = apart.every(
    (each) => (each.named.size > 0 || each.isOfAll) && each.results.length > 0,
  )
  const asked = apart.filter(({ isFine }) => !isFine)
  return isClear && apart.length > 1 ? once(asked, shown) : []
}

interface Said<Some> {
  text: string
  note: string
  results: readonly Some[]
}

/**
 * Lists each result once, with everything that is asked of it: "all three warmer, and the last one
 * without words"
 */
function once<Some, One extends Said<Some>>(notes: readonly One[], shown: readonly Some[]) {
  const sets = new Map<string, One>()
  for (const result of shown) {
    const own = notes.filter(({ results }) => results.includes(result))
    const text = own.map((each) => each.text).join(', ')
    const [first] = own
    if (!first) continue
    const results = [...(sets.get(text)?.results ?? []), result]
    sets.set(text, { ...first, text, note: own.map(({ note }) => note).join(', '), results })
  }
  return [...sets.values()]
}
