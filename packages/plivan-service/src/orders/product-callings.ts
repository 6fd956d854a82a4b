import { plainWords } from '@plivan/contract/plain-words.ts'
import { FILLERS } from '@plivan/contract/reading/sentence.ts'
import { anyOf } from '@plivan/contract/word-patterns.ts'
import { wordsFor } from '../words/lexicon.ts'
import { LIMIT_LISTS } from '../words/lexicon/limits.ts'

/** The slug of a product that only the chat knows. Only its full name refers to it. */
export const NOT_LISTED = ''

export interface Product {
  slug: string
  name: string
  /** Earlier names, each with the time until which it was valid. Some people still use them. */
  formerNames?: readonly { name: string; until: string }[] | undefined
  /** Whether the chat is about it, so that "the mug" means this one of several. */
  isAtHand?: boolean
}

/** The products under the names that they had at a given time, for reading messages from then. */
export const withNamesAt = <Any extends Product>(products: readonly Any[], time: string): Any[] =>
  products.map((product) => {
    const { formerNames = [] } = product
    const at = formerNames.findIndex(({ until }) => time < until)
    const then = formerNames[at]
    return then ? { ...product, name: then.name, formerNames: formerNames.slice(0, at) } : product
  })

export const withAtHand = <Any extends Product>(
  products: readonly Any[],
  slugs: readonly unknown[],
) => products.map((each) => ({ ...each, isAtHand: slugs.includes(each.slug) }))

/**
 * How clearly a part of a name refers to the product. `thing` is the end of the name, as in "the
 * mug". `beginning` and `word` depend on the words around them: "a video of my leather saddle" may
 * mean a "Leather saddle bag", but "my leather wallet" does not. `material` is what a set consists
 * of: "a video of the soap" means the "Soap trio", but "soap" alone does not. `look` needs "the":
 * "the white one" is a product, "a white table" is not. `vague` words usually mean something else,
 * such as "light".
 */
type Strength = 'name' | 'thing' | 'material' | 'beginning' | 'word' | 'vague' | 'look'

/** A product that a text refers to by its name or by a part of it. */
export interface Called {
  slug: string
  strength: Strength
  /** Whether singular and plural differ, as in "mugs" for a mug. */
  isOtherNumber: boolean
}

const LOOK = `(?:small|medium|large|${anyOf(LIMIT_LISTS.COLOUR)})`
const IS_LOOK = new RegExp(`^${LOOK}$`)
/**
 * The part of a name that says which one or how much: "Mug, large", "Shirt white", "Poster A3",
 * "Dog biscuits 500 g", "Cologne No. 5", "Soap trio"
 */
const KIND = new RegExp(
  String.raw`(?:,| [(–|-]| no\.? ?\d).*$|(?: (?:${LOOK}|a\d|\d[\d.,x×]*[ -]?(?:k?g|k|[mcd]?l|oz|lbs?|[cm]?m|pcs?|pieces?|packs?|stk|szt|%)?|(?:x*[sl]|m)(?:[/-]x*[sl])?|duo|trio|set|kit|bundle))+$`,
)

const IS_SET = /\b(?:duo|trio|set|kit|bundle)$/

/**
 * Normalises the words of a name: "Mug, large" equals "mug large", "0,5l" equals "0.5 l", "salt &
 * pepper" equals "salt and pepper", and "grandma's jam" equals "grandmas jam".
 */
export const namingWords = (plain: string): string[] =>
  (
    plain
      .replaceAll(/(?<=\p{L})['’](?=\p{L})/gu, '')
      .match(/[\p{L}\p{M}]+|\p{N}+(?:[.,]\p{N}+)*/gu) ?? []
  )
    .filter((word) => word !== 'and')
    .map((word) => word.replaceAll(',', '.'))

function thingWords(name: string) {
  const plain = plainWords(name)
  const thing = namingWords(plain.replace(KIND, ''))
  return thing.length > 0 ? thing : namingWords(plain)
}

/** Words that usually do not refer to a product, such as "light" and "picture". */
export const SPOKEN = new Set([
  ...FILLERS,
  ...wordsFor(
    'media',
    'versions',
    'each',
    'also',
    'more',
    'other',
    'same',
    'make',
    'change',
    'together',
  ),
  ...wordsFor('tone', 'pace', 'near', 'size', 'long', 'shape'),
  ...wordsFor('place', 'mood', 'sound', 'text', 'whole', 'filler'),
])
/** "Flat" may mean a "flat lay" and not a Flat white. */
const isVague = (word = '') => SPOKEN.has(word) || word === 'flat'

/** All the ways in which people may refer to a product. */
function callingsOf(name: string): [Strength, string[]][] {
  const all = namingWords(plainWords(name))
  const thing = thingWords(name)
  const [kind, last] = [all.slice(thing.length), thing.slice(-1)]
  const parts = thing.flatMap((_, from) =>
    thing.slice(from).map((_, at): [Strength, string[]] => {
      const words = thing.slice(from, from + at + 1)
      if (words.length === 1 && isVague(words[0])) return ['vague', words]
      if (from + words.length === thing.length) {
        return [words.length === 1 && IS_SET.test(all.join(' ')) ? 'material' : 'thing', words]
      }
      return [words.length > 1 ? 'beginning' : 'word', words]
    }),
  )
  const looks = kind.filter((word) => IS_LOOK.test(word))
  // Such as "the large speckle mug", "a 3-pack of socks", "the white shirt" and "the speckle mug in
  // sage green".
  const ofKind = [kind, ...looks.map((look) => [look])].flatMap((which) =>
    [thing, last].flatMap((what): [Strength, string[]][] => [
      [which === kind && what === thing ? 'name' : 'thing', [...which, ...what]],
      ['thing', [...which, 'of', ...what]],
      ['thing', [...what, 'in', ...which]],
    ]),
  )
  const [ofCount] = /\p{L}+ of \d+$/u.exec(all.join(' ')) ?? []
  return [
    // Such as "the set of 4".
    ...(ofCount ? [['look', ofCount.split(' ')] as [Strength, string[]]] : []),
    ...(all.length > 1 || !SPOKEN.has(all[0] ?? '') ? [['name', all] as [Strength, string[]]] : []),
    ...(kind.length > 0 ? ofKind : []),
    ...(kind[0] === 'no' ? [['thing', kind] as [Strength, string[]]] : []),
    // Such as "the white one".
    ...looks.slice(-1).map((look): [Strength, string[]] => ['look', [look]]),
    // Such as "the fig diffuser" for "Fig and cedar diffuser".
    ...thing.slice(0, -2).map((word): [Strength, string[]] => ['thing', [word, ...last]]),
    ...parts.filter(([, words]) => (tells(words[0]) || isLittle(words)) && tells(words.at(-1))),
  ]
}

/** "The little fern" is the fern, but "a little brighter" and "a little light" name nothing. */
const isLittle = ([first = '', ...others]: readonly string[]) =>
  /^(?:little|tiny)$/.test(first) && others.length > 0 && !isVague(others.at(-1))

const tells = (word = '') =>
  !FILLERS.has(word) && (word.length > 2 || /[^\p{Script=Latin}]/u.test(word))

/** "Candle" and "candles" mean the same product. */
function inOtherNumber(words: readonly string[]) {
  const last = words.at(-1) ?? ''
  const others = /[^s]s$/.test(last)
    ? [last.slice(0, -1)]
    : [`${last}s`, ...(/(?:s|x|ch|sh)$/.test(last) ? [`${last}es`] : [])]
  return others.map((other) => [...words.slice(0, -1), other])
}

/** "Creme brulee" matches "crème brûlée". */
const withoutAccents = (words: string) =>
  words
    .normalize('NFD')
    .replaceAll(/(?<=\p{Script=Latin}\p{M}*)\p{M}/gu, '')
    .normalize()

/** Products by the words that refer to them, joined by single spaces. */
type Callings = ReadonlyMap<string, Called[]>

/** A cache by the names of all products, since most requests search for the same ones. */
const known = new Map<string, Callings>()
const KNOWN_MAX = 50

export function callingsIn(products: readonly Product[]) {
  const names = JSON.stringify(
    products.map(({ slug, name, formerNames }) => [slug, name, formerNames]),
  )
  const callings = known.get(names) ?? readNames(products)
  if (known.size > KNOWN_MAX) known.clear()
  known.set(names, callings)
  return callings
}

function readNames(products: readonly Product[]): Callings {
  const called = new Map<string, Called[]>()
  const add = (key: string, entry: Called) => called.set(key, [...(called.get(key) ?? []), entry])
  for (const { slug, name } of products) {
    for (const [strength, words] of callingsOf(name)) {
      if (slug === NOT_LISTED && strength !== 'name') continue
      const others = strength === 'name' ? [] : inOtherNumber(words)
      for (const form of [words, ...others]) {
        const said = form.join(' ')
        for (const key of new Set([said, withoutAccents(said)]))
          add(key, { slug, strength, isOtherNumber: form !== words })
      }
    }
  }
  // Current names take precedence over former ones.
  const present = new Set(called.keys())
  for (const { slug, formerNames = [] } of products) {
    for (const { name } of formerNames) {
      const key = namingWords(plainWords(name)).join(' ')
      if (!present.has(key)) add(key, { slug, strength: 'thing', isOtherNumber: false })
    }
  }
  return called
}
