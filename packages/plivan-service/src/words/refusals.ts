import { sumsIn } from '@plivan/contract/money.ts'
import { means, type Sense, sensesIn, isWord } from './senses.ts'

/**
 * Finds the word that refuses the word at an index, also in a list: "no music and no price",
 * "without any words"
 */
function refusalOf(at: number, senses: readonly Sense[]) {
  let before = at - 1
  while (
    means(senses[before], 'the', 'a', 'text', 'sound', 'absent', 'and', 'with', 'say') ||
    /^(?:any|new|or|,|nor|show)$/.test(senses[before]?.plain ?? '')
  )
    before -= 1
  return means(senses[before], 'refuse') ? before : undefined
}

/** "Take the price off" refuses it as well. */
const isRefused = (at: number, senses: readonly Sense[]) =>
  means(senses[at + 1], 'out', 'goes') || refusalOf(at, senses) !== undefined

/** "Without the price", "take the price off", "take out “$28”" */
export function refusesPrice(text: string) {
  const senses = sensesIn(text, [])
  return senses.some((_, at) => isPrice(at, senses) && isRefused(at, senses))
}

/**
 * Whether a word means the price. In "price list" it does not, and a quoted sum next to another
 * quote is being corrected.
 */
function isPrice(at: number, senses: readonly Sense[]) {
  const sense = senses[at]
  if (means(sense, 'price')) return senses[at + 1]?.plain !== 'list'
  const [quote, another] = senses.filter(({ is }) => is === 'quote')
  return (
    sense !== undefined &&
    sense === quote &&
    !another &&
    sumsIn(quote.value)[0]?.written === quote.value
  )
}

/** "No logo please", but not "there is no logo at the end" */
export function refusesLogo(text: string) {
  const senses = sensesIn(text, [])
  return senses.some(({ plain }, at) => {
    const refusal = plain === 'logo' ? refusalOf(at, senses) : undefined
    const before = refusal === undefined ? undefined : senses[refusal - 1]
    return refusal !== undefined && !means(before, 'is') && !isWord(before, 'has', 'see')
  })
}

/** "With another song" asks for music, whichever it is. */
export function wantsMusic(text: string) {
  const senses = sensesIn(text, [])
  return senses.some((sense, at) => means(sense, 'sound') && !isRefused(at, senses))
}

/**
 * Returns what a text asks to leave out, unless other readers handle it: the size in "leave the
 * size out"
 */
export function refusedIn(text: string) {
  const senses = sensesIn(text, [])
  const isThing = (sense: Sense) =>
    sense.is === 'word' &&
    !means(sense, 'sound', 'text', 'price', 'absent', 'media', 'the', 'refuse')
  return senses.find((sense, at) => isThing(sense) && isRefused(at, senses))?.plain
}

/** The quoted words that a text asks to leave out: "no “soy”" */
export function refusedQuotes(text: string) {
  const senses = sensesIn(text, [])
  return senses.flatMap((sense, at) =>
    sense.is === 'quote' && isRefused(at, senses) ? sense.value : [],
  )
}
