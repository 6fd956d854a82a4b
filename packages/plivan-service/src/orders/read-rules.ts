import { isDeepStrictEqual } from 'node:util'
import type { Media } from '@plivan/contract/records/variant.ts'
import { containsWords } from '../reading/same-words.ts'
import type { Work } from '../tickets/work.ts'
import { refusesPrice } from '../words/refusals.ts'
import { textBegins } from '../words/sayings.ts'
import { secondsIn } from '../words/seconds-in.ts'
import { sensesIn } from '../words/senses.ts'
import { omit, type Order, SECONDS_MIN, type Wishes } from './order.ts'
import { quotesIn, withoutQuotes } from './quotes.ts'
import { readNote } from './read-request.ts'

/** "Videos are always square" says nothing of pictures. */
function isAbout(rule: string, media: Media) {
  const named = sensesIn(rule, []).flatMap(({ means: { media: kind } }) => kind ?? [])
  return named.includes(media) || !named.includes(media === 'video' ? 'image' : 'video')
}

const FORBIDDEN_QUOTES =
  /^(?:never|no|do not|don['’]t|avoid)(?: say| write| use)?(?: the words?)?(?:,?(?: or| and)? “”)+\.?$/i
const FORBIDDEN_WORD = /^(?:never|do not|don['’]t) (?:say|write|use the word) ([\p{L}-]+)\.?$/iu

/**
 * The words that a rule forbids: "Never say cheap", No “cheap” or “free”. Other rules may want the
 * words that they quote, such as No ad without “vegan”.
 */
export function forbiddenIn(rule: string) {
  const [, word] = FORBIDDEN_WORD.exec(rule) ?? []
  if (word) return [word]
  return FORBIDDEN_QUOTES.test(withoutQuotes(rule)) ? quotesIn(rule) : []
}

/**
 * The wishes in a rule, or undefined if not all of it can be followed. A rule cannot set the
 * length, which decides the price, or words, which would replace every script. The words in No “buy
 * now” are forbidden, not asked for.
 */
function askedBy(rule: string): Wishes | undefined {
  const { isSaid, wishes, unread } = readNote(rule, [], { seconds: SECONDS_MIN, lines: [] })
  const isTooMuch = wishes.seconds !== undefined || Boolean(wishes.lines?.length)
  return isSaid || unread.length > 0 || isTooMuch ? undefined : wishes
}

/**
 * The wishes of a rule that forbids all words or music. They count even if the rest of the rule
 * cannot be followed.
 */
function forbiddenBy(rule: string): Wishes {
  const { lines, music } = readNote(rule, []).wishes
  return { ...(lines?.length === 0 && { lines }), ...(music === null && { music }) }
}

/** A film always ends with its price, so it cannot follow a rule against prices. */
const isBroken = (rule: string, media: Media) => media === 'video' && refusesPrice(rule)

/** Which of the rules for a job cannot be followed. */
export function unsupportedRules(
  rules: readonly string[],
  { media, seconds }: Pick<Work, 'media' | 'seconds'>,
) {
  function isKept(rule: string) {
    const most = secondsIn(rule)
    // A rule that only forbids something, such as "No people", is assumed to be kept.
    return most === undefined
      ? textBegins('forbids', rule)
      : (media === 'image' ? 0 : seconds) <= most
  }
  return rules.filter(
    (rule) =>
      isAbout(rule, media) &&
      (isBroken(rule, media) || (askedBy(rule) === undefined && !isKept(rule))),
  )
}

/** Choices in an order take precedence over rules. */
const chosenIn = ({ music, words, takes }: Order) => [
  'shape',
  ...(music === undefined ? [] : ['music']),
  ...(words || takes.some(({ script }) => script) ? ['lines', 'ending'] : []),
]

/**
 * The wishes that the standing rules add to a job. Videos that continue an earlier order keep its
 * shape.
 */
export const wishesOfRules = (
  rules: readonly string[],
  { media, order }: Pick<Work, 'media' | 'order'>,
  before: Pick<Order, 'shape'> | undefined,
): Wishes =>
  omit(
    rules
      .filter((rule) => isAbout(rule, media))
      .reduce((all, rule) => ({ ...all, ...(askedBy(rule) ?? forbiddenBy(rule)) }), {}),
    order ? chosenIn(order) : before && media === 'video' ? ['shape'] : [],
  )

/**
 * Splits the rules for a job into those that everything in the order follows, and the others. Ready
 * films, which have no order, are only chosen if they follow them.
 */
export function rulesKept(
  rules: readonly string[],
  { media, order }: Pick<Work, 'media' | 'order'>,
) {
  const isKept = (rule: string) => {
    const forbidden = forbiddenIn(rule)
    const asked = askedBy(rule) ?? (forbidden.length > 0 ? {} : undefined)
    const takes = order?.takes ?? []
    return (
      asked !== undefined &&
      !isBroken(rule, media) &&
      takes.every(({ script, wishes }) => {
        const made: Wishes = { shape: order?.shape, ...wishes }
        return (
          isDeepStrictEqual({ ...made, ...asked }, made) &&
          !forbidden.some((words) => containsWords(words, script))
        )
      })
    )
  }
  const about = rules.filter((rule) => isAbout(rule, media))
  return { kept: about.filter(isKept), others: about.filter((rule) => !isKept(rule)) }
}
