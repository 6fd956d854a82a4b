import { ORDINAL, placeOf } from '../reading/ordinals.ts'
import type { Wishes } from './order.ts'
import { LINE } from './read-lines.ts'

/** What is said of one or some among several, as in "one square, the other wide". */
export interface Part {
  /** Undefined for "the others". */
  count: number | undefined
  /** The first is 0, and the last -1. */
  place: number | undefined
  wishes: Wishes
  /** It says how this one is, or for whom: "1 for Facebook". */
  isOwn: boolean
  /** "And a wide one" stands beside those that were named before, not among them. */
  isMore: boolean
  /** Where it stood in the text that is left without it. */
  at: number
}

const THOSE = '(?: of (?:them|those|these))?'
const SOME = String.raw`\b(?:(?<count>(?<!\b(?:was|were) )\d{1,2}(?! ?(?:s|secs?|seconds?|min|more (?:thing|time)|${LINE})\b)|an?(?= ))${THOSE}|(?:the |an|(?<=^|[.,;:] )(?=(?:${ORDINAL})\b))(?:(?<rest>others|rest${THOSE})|other(?: 1)?|(?<place>${ORDINAL})(?: 1|(?! \d| ${LINE}))))`
const NEXT = SOME.replaceAll(/\?<\w+>/g, '?:')
const NOUN = 'pictures?|photos?|images?|pics?|videos?|vids?|clips?|reels?|films?'
/** All up to a pause, to the next of them, or to the name of them all. */
const PART = new RegExp(
  String.raw`(?<![\w“.,:\p{Sc}])${SOME}(?<said>(?: [^ ,.;!?]+){0,8}?)(?=\s*(?:$|[,.;!?]|of (?:the|my|our)\b|(?:and|but) ${NEXT}|(?<=[a-z”] )(?<!\ban? [\w:]+ )${NEXT} \w|(?<noun>${NOUN})\b))`,
  'gu',
)
const LINKED = /^(?:,|,? (?:and|but))? $/
const BESIDE = /(?:\b(?:and|plus)|[&+]) $/
/** "And one should be wide", "and the first wide" */
const AMONG = /^(?:the |another |\d+ (?:of|should|must|can|could)\b)/
/**
 * "Two videos, one as a gift and one for summer" are two, whatever is read of the first. Without the first "two",
 * one stands beside the other.
 */
const LISTED = new RegExp(
  String.raw`\b[2-8] (?!sec|min)(?:[^ ,.:;!?]+ ){0,4}(?:${NOUN})\b.*[,:] 1 (?!of\b)(?:(?!\b(?:${NOUN})\b)[^,.:;!?])+ and $`,
)

const LENGTHS = new Map([
  ['long', '30 seconds'],
  ['short', '15 seconds'],
])
const ONE_OF_LENGTH = new RegExp(
  String.raw`(?<!\bnot )\b(one|an?) (long|short)(?: one)?(?=\s*(?:$|[,.;!?&+]|(?:one|and|for|${NOUN})\b))`,
  'giu',
)

/** "Two scarves, one long and one short" are no videos. */
const OF_RESULTS = new RegExp(
  String.raw`\b(?:[2-8]|two|three|four|long|short) (?:[\p{L}-]+ )?(?:${NOUN})\b|\b(?:make|do) (?:it )?(?:2|two)\b`,
  'iu',
)

/** "Two videos, one long, one short": alone neither of them sets a length. */
export function withLengths(text: string) {
  const said = new Set(
    Array.from(text.matchAll(ONE_OF_LENGTH), ([, , word = '']) => word.toLowerCase()),
  )
  return said.size < LENGTHS.size || !OF_RESULTS.test(text) || /\d ?s(?:ec|\b)/i.test(text)
    ? text
    : text.replace(ONE_OF_LENGTH, (_, __, word: string) => `one ${LENGTHS.get(word.toLowerCase())}`)
}

interface Found extends Omit<Part, 'at' | 'isMore'> {
  from: number
  to: number
  /** "A square and a wide picture": alone "a" counts nothing. */
  isArticle: boolean
  /** The name of them all follows. */
  isNamed: boolean
}

/**
 * Cuts out of a text what it says of some of several results, so that all other words are said of each.
 * `read` gives the wishes behind some words, or undefined when they hold anything else.
 */
export function cutParts(text: string, read: (words: string, at: number) => Wishes | undefined) {
  const parts: Part[] = []
  let [rest, end] = ['', 0]
  for (const chain of chainsIn(text, read)) {
    const [first, last] = [chain[0], chain.at(-1)]
    // "One wide picture" says what all are.
    const isOfAll = last?.isNamed ? chain.length === 1 : last?.isArticle
    if (!first || !last || isOfAll || !chain.some(({ isOwn }) => isOwn)) continue
    rest += text.slice(end, first.from)
    // "One square and one wide picture" are two.
    if (last.isNamed) rest += chain.reduce((sum, { count = 0 }) => sum + count, 0)
    const at = rest.length
    const before = text.slice(0, first.from)
    const isMore =
      BESIDE.test(before) && !LISTED.test(before) && !AMONG.test(text.slice(first.from))
    parts.push(
      ...chain.map(({ count, place, wishes, isOwn }) => ({
        count,
        place,
        wishes,
        isOwn,
        isMore,
        at,
      })),
    )
    end = last.to
  }
  return { parts, rest: rest + text.slice(end) }
}

/** Gathers what is said of one and then of others. */
function chainsIn(text: string, read: (words: string, at: number) => Wishes | undefined) {
  const chains: Found[][] = []
  let thing = ''
  for (const { 0: words, index, groups = {} } of text.matchAll(PART)) {
    const { noun, rest, place } = groups
    const said = groups.said?.replace(/ without(?: (?:it|please|pls))?$/, ` without ${thing}`) ?? ''
    const wishes = said || noun ? read(said, index) : undefined
    if (!wishes) continue
    thing = said.split(' ').at(-1)?.replace(/^“.*/, 'words') ?? ''
    // "A wide one" is one, and so is "a tall one for TikTok".
    const isArticle = groups.count?.startsWith('a') === true && !/ 1(?: for\b|$)/.test(said)
    const found = {
      from: index,
      to: index + words.length,
      isArticle,
      isNamed: noun !== undefined,
      count: rest ? undefined : Number(groups.count) || 1,
      place: place ? placeOf(place) : undefined,
      wishes,
      isOwn:
        Object.keys(wishes).length > 0 || /^(?:.* 1)?(?: be)? (?:for|about) (?!each\b)/.test(said),
    }
    const chain = chains.at(-1)
    const before = chain?.at(-1)
    const isLinked =
      before?.isNamed === false &&
      before.isArticle === isArticle &&
      LINKED.test(text.slice(before.to, index))
    if (isLinked) chain?.push(found)
    else chains.push([found])
  }
  return chains
}

/** Adds parts to the results that are named already, or says more of some of these. */
export const withParts = (own: readonly Wishes[], parts: readonly Part[], isMore: boolean) =>
  isMore
    ? [...own, ...eachOf(parts, 0)]
    : eachOf(parts, own.length).map((wishes, at) => ({ ...own[at], ...wishes }))

/** What each of so many results has for itself. There are at least as many as the parts count. */
function eachOf(parts: readonly Part[], total: number): Wishes[] {
  const sum = parts.reduce((all, { count = 0 }) => all + count, 0)
  const each = Array.from<Wishes | undefined>({ length: Math.max(total, sum) })
  for (const { count, place, wishes } of parts) {
    const free = each.flatMap((own, at) => (own ? [] : at))
    const meant = place === undefined ? free.slice(0, count) : [(place + each.length) % each.length]
    for (const at of meant) each[at] = wishes
  }
  return each.map((own) => own ?? {})
}
