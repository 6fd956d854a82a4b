import type { Called } from '../orders/product-callings.ts'
import { phraseAt } from './lexicon.ts'
import type { Token } from './tokens.ts'

/** A product that some words name. Of several, nobody knows which is meant. */
export interface Named {
  /** The first and the last of its tokens. */
  from: number
  to: number
  slugs: string[]
  /** "Mugs" for a mug. */
  isOtherNumber: boolean
  isWhole: boolean
}

/** A text in which somebody looks for names. */
export interface Text {
  tokens: readonly Token[]
  keys: readonly string[]
  called: ReadonlyMap<string, Called[]>
  isWholeOnly: boolean
}

/** Finds a name in a link, in quotation marks, or among words that stand side by side. */
export function nameInMarks(text: Text, at: number) {
  const { is } = text.tokens[at] ?? {}
  if (is === 'word') return nameInRun(text, at)
  return is === 'link' ? nameInLink(text, at) : is === 'quote' ? nameInQuote(text, at) : undefined
}

/** Japanese, Chinese and Thai words stand side by side. */
const BLANKLESS = /[\p{Script=Han}\p{Script=Hiragana}\p{Script=Katakana}\p{Script=Thai}]/u

function nameInRun({ tokens, called }: Text, at: number): Named | undefined {
  const { plain = '' } = tokens[at] ?? {}
  if (!BLANKLESS.test(plain)) return undefined
  const [name] = [...called.keys()]
    .filter((key) => BLANKLESS.test(key) && plain.includes(key))
    .toSorted((a, b) => b.length - a.length)
  const slugs = (called.get(name ?? '') ?? []).map(({ slug }) => slug)
  return slugs.length > 0
    ? { from: at, to: at, slugs: [...new Set(slugs)], isOtherNumber: false, isWhole: true }
    : undefined
}

/** "For my course “Strong backs”" names it, and "with the text “Strong backs”" does not. */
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
    : { from: at, to: at, slugs, isOtherNumber: false, isWhole: true }
}

/** "https://mug-shop.example/products/dusk-lamp?size=2" means the lamp. */
function nameInLink({ tokens, called }: Text, at: number): Named | undefined {
  const [path = ''] = tokens[at]?.plain.split(/[?#]/) ?? []
  const words = (path.split('/').findLast(Boolean) ?? '').split(/[-_]/)
  for (let end = words.length; end > 0; end -= 1) {
    const slugs = (called.get(words.slice(0, end).join(' ')) ?? []).map(({ slug }) => slug)
    if (slugs.length > 0)
      return { from: at, to: at, slugs: [...new Set(slugs)], isOtherNumber: false, isWhole: true }
  }
  return undefined
}
