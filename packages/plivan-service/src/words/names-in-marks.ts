import type { Called } from '../orders/product-callings.ts'
import { phraseAt } from './lexicon.ts'
import type { Token } from './tokens.ts'

/** Words that name a product. With several slugs it is unclear which one is meant. */
export interface Named {
  /** The indexes of its first and last tokens */
  from: number
  to: number
  slugs: string[]
  /** Whether singular and plural differ: "mugs" for a mug */
  isOtherNumber: boolean
}

/** A text to search for product names */
export interface Text {
  tokens: readonly Token[]
  keys: readonly string[]
  called: ReadonlyMap<string, Called[]>
  isWholeOnly: boolean
}

/** Finds a name in a link, in quotation marks, or in a script without spaces. */
export function nameInMarks(text: Text, at: number): Named | undefined {
  const { tokens, called } = text
  const { is, plain = '' } = tokens[at] ?? {}
  if (is === 'quote') return nameInQuote(text, at)
  const names = is === 'word' ? namesInRun(plain, called) : is === 'link' ? namesInLink(plain) : []
  const slugs = (called.get(names.find((name) => called.has(name)) ?? '') ?? []).map(
    ({ slug }) => slug,
  )
  return slugs.length > 0
    ? { from: at, to: at, slugs: [...new Set(slugs)], isOtherNumber: false }
    : undefined
}

/** Japanese, Chinese and Thai are written without spaces. */
const BLANKLESS = /[\p{Script=Han}\p{Script=Hiragana}\p{Script=Katakana}\p{Script=Thai}]/u

/** Returns the longest name first. */
const namesInRun = (plain: string, called: Text['called']) =>
  BLANKLESS.test(plain)
    ? [...called.keys()]
        .filter((key) => BLANKLESS.test(key) && plain.includes(key))
        .toSorted((a, b) => b.length - a.length)
    : []

/**
 * The quote is a name in "for my course “Strong backs”", but not in "with the text “Strong backs”".
 */
function nameInQuote({ tokens, keys, called }: Text, at: number): Named | undefined {
  const last = phraseAt(keys, at - 1)?.means ?? {}
  const isText = [
    'say',
    'with',
    'text',
    'change',
    'end',
    'also',
    'in',
    'into',
    'refuse',
    'and',
    'is',
    'instead',
  ].some((kind) => kind in last)
  const words = (tokens[at]?.value ?? '').toLowerCase().match(/[\p{L}\p{M}]+|\p{N}+/gu) ?? []
  const slugs = (called.get(words.join(' ')) ?? [])
    .filter(({ strength }) => strength === 'name')
    .map(({ slug }) => slug)
  return isText || at === 0 || slugs.length === 0
    ? undefined
    : { from: at, to: at, slugs, isOtherNumber: false }
}

/** "https://mug-shop.example/products/dusk-lamp-wide?size=2" means the lamp. */
function namesInLink(link: string) {
  const [path = ''] = link.split(/[?#]/)
  const words = (path.split('/').findLast(Boolean) ?? '').split(/[-_]/)
  return words.map((_, at) => words.slice(0, words.length - at).join(' '))
}
