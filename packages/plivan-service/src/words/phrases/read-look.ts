import type { Wishes } from '../../orders/order.ts'
import type { Kind } from '../lexicon.ts'
import type { About, Reader } from '../pieces.ts'
import { isPause, means, type Sense, isWord } from '../senses.ts'
import { endOfLook, endOfOther, isOfText } from './look-subject.ts'
import { isAsked, isDoubted } from './remarks.ts'

type Tone = NonNullable<Wishes['tone']>
const OPPOSITES: Readonly<Record<string, string>> = {
  light: 'dark',
  dark: 'light',
  warm: 'cool',
  cool: 'warm',
  slow: 'fast',
  fast: 'slow',
  near: 'far',
  far: 'near',
  shorter: 'longer',
  longer: 'shorter',
  short: 'longer',
  long: 'shorter',
}
const KINDS = ['tone', 'pace', 'near', 'size', 'long', 'shape', 'place'] as const satisfies Kind[]
type LookKind = (typeof KINDS)[number]

/** "Dark" is a fault wherever it is seen, and "warm" may be praise. */
const FAULTS = new Set([
  'dark',
  'dim',
  'gloomy',
  'murky',
  'slow',
  'cold',
  'far away',
  'far',
  'hectic',
  'small',
  'long',
  'short',
  'tiny',
  'rushed',
  'hurried',
  'overexposed',
  'underexposed',
])
/** "Too quick" is a fault, and "a quick video" and "a tiny mug" ask for nothing. */
const ONLY_FAULTS = new Set(['quick', 'tiny', 'rushed', 'hurried', 'overexposed'])

const kindOf = (sense?: Sense): LookKind | undefined =>
  KINDS.find((kind) => sense?.means[kind] !== undefined)

const wishesOf = (kind: LookKind, value: string): Wishes | undefined => {
  if (kind === 'tone') return { tone: value as Tone }
  if (kind === 'pace') return { pace: value as Wishes['pace'] }
  if (kind === 'near') return { isNear: value === 'near' }
  if (kind === 'shape') return { shape: value as Wishes['shape'] }
  if (kind === 'place') return { place: value as Wishes['place'] }
  return undefined
}

/** How a thing shall look by a word that stands right before it: "a square video". */
export function lookOf(sense: Sense | undefined) {
  const kind = kindOf(sense)
  return kind && sense && !ONLY_FAULTS.has(sense.plain)
    ? wishesOf(kind, sense.means[kind] ?? '')
    : undefined
}

/** "One long, one short" tells two apart, and "a short video" sets no length. */
export function lengthOf(sense: Sense | undefined, { senses, isNew }: About) {
  const isTold = (long: string) => senses.some((each) => each.means.long === long)
  if (!isNew || !sense?.means.long || !isTold('short') || !isTold('long')) return undefined
  return {
    is: 'wish' as const,
    wishes: {},
    stretch: { times: sense.means.long === 'long' ? 2 : 1 },
  }
}

/** Words that only lead to a look: "is a bit too", "should be much" */
const LEADS: readonly Kind[] = ['bit', 'turn', 'is', 'isNot', 'must', 'enough', 'more', 'into', 'a']

/**
 * Reads a look with its degree. "Too dark", "less dark" and "not dark enough" turn only the word that they stand
 * before.
 */
export const readLook: Reader = (start, about) => {
  const { senses, isNew } = about
  let at = start
  const led: Sense[] = []
  for (; at < senses.length && !kindOf(senses[at]); at += 1) {
    const sense = senses[at]
    const isRefused = isWord(sense, 'not', 'no', 'nothing')
    if (!sense || isPause(sense) || !(means(sense, ...LEADS) || isRefused)) return undefined
    led.push(sense)
  }
  const sense = senses[at]
  const kind = kindOf(sense)
  if (!sense || !kind) return undefined
  const isEnough = means(senses[at + 1], 'enough')
  const to = endOfLook(at + (isEnough ? 2 : 1), about)
  if (isOfText(start, to, kind, about)) return undefined
  // "The lamp should be a square picture"
  if (means(senses[to], 'media') && led.some((each) => means(each, 'a'))) return undefined
  const value = sense.means[kind] ?? ''
  const is = (...kinds: Kind[]) => led.some((each) => means(each, ...kinds))
  const isToo = led.some(({ means: { turn }, plain }) => turn !== undefined && plain !== 'to')
  const isToDark = led.length === 1 && led[0]?.plain === 'to' && isPause(senses[start - 1])
  const isNot = led.some(({ plain }) => /^(?:not|no|nothing)$/.test(plain)) || is('isNot')
  const isFault = FAULTS.has(sense.plain)
  const isState = is('is') && !is('must')
  const isFound =
    isFault && !isNew && (isState ? !isAsked(to, senses) : is('bit') && isPause(senses[start - 1]))
  // "It isn't too dark", "nobody said it's too dark"
  if (!isNew && isToo && (is('isNot') || isDoubted(at, senses)))
    return { to, says: [{ is: 'talk' }] }
  // "No dark backgrounds" forbids what nobody has asked for.
  if (led.some(({ plain }) => plain === 'no')) return { to, says: [{ is: 'talk' }] }
  // "It's nice and slow"
  const isNice =
    !isNew &&
    senses[start - 1]?.plain === 'and' &&
    isWord(senses[start - 2], 'nice', 'lovely', 'good')
  // "The warm light is wrong", "the bright light is lovely", "perfect for my stories"
  const isWrong =
    means(senses[to], 'is') &&
    isWord(
      senses[to + 1],
      'wrong',
      'lovely',
      'nice',
      'great',
      'good',
      'perfect',
      'beautiful',
      'gorgeous',
    )
  const isPraisedFor =
    sense.plain.startsWith('for ') &&
    /^(?:perfect|ideal|great|good|nice|lovely)$/.test(
      senses[at - 1]?.plain ?? senses[start - 1]?.plain ?? '',
    )
  if (isNice || isWrong || isPraisedFor)
    return { to: isWrong ? to + 2 : to, says: [{ is: 'talk' }] }
  // "At the top of a mountain"
  if (kind === 'place' && senses[to]?.plain === 'of' && !means(senses[to + 2], 'media'))
    return undefined
  // "It's nice and slow", "I love the warm light"
  const isPraise =
    (isState &&
      kind !== 'shape' &&
      kind !== 'place' &&
      !isNew &&
      !isToo &&
      !isNot &&
      !isFound &&
      !isCompared(sense)) ||
    isLoved(start, senses)
  if (isPraise) return { to, says: [{ is: 'talk' }] }
  if (kind === 'shape' || kind === 'place')
    return isNot
      ? { to, says: [{ is: 'talk' }] }
      : {
          to: endOfOther(to, about),
          says: [
            {
              is: 'wish',
              wishes: wishesOf(kind, value) ?? {},
              ...(sense.plain.startsWith('for ') && { isPurpose: true }),
            },
          ],
        }
  // "Not bright enough" and "it's not very bright" miss light.
  const isMissed = isNot && !isToo && (isEnough || !isFault)
  const isTurned = (isToo || isToDark || isFound || isNot) && !isMissed
  if (ONLY_FAULTS.has(sense.plain) && !isTurned) return { to, says: [{ is: 'talk' }] }
  const meant = isTurned ? (OPPOSITES[value] ?? value) : value
  if (kind === 'long' && !isTurned && !isMissed)
    return { to, says: [lengthOf(sense, about) ?? { is: 'talk' }] }
  // "A bit shorter" takes a third away.
  if (kind === 'size' || kind === 'long')
    return {
      to,
      says: [{ is: 'wish', wishes: {}, stretch: { times: /short/.test(meant) ? 2 / 3 : 3 / 2 } }],
    }
  return { to, says: [{ is: 'wish', wishes: wishesOf(kind, meant) ?? {} }] }
}

/** "I love the warm light", but not "I love it but it is too dark" */
function isLoved(start: number, senses: readonly Sense[]) {
  const before = senses.slice(Math.max(0, start - 3), start)
  const end = before.findLastIndex((sense) => isPause(sense) || means(sense, 'and'))
  return before.slice(end + 1).some((sense) => means(sense, 'love'))
}

const isCompared = ({ plain }: Sense) => /(?:er|more .*)$/.test(plain)
