import { moneyAsWritten, sumsIn } from '@plivan/contract/money.ts'

/** The smallest part of a text. Later steps do not change it. */
export interface Token {
  is: 'word' | 'number' | 'percent' | 'money' | 'quote' | 'link' | 'phone' | 'mark'
  /** Its position in the text */
  from: number
  to: number
  /** The form for comparisons: lower case with straight apostrophes */
  plain: string
  /** The number, the words inside the quotation marks, or the money as an ad shows it. */
  value?: string
}

/** The pattern for each kind of token. The first match counts. */
const FORMS = {
  quote: String.raw`[“„«"][^“”„«»"]{1,200}[”“»"]|(?<=^|[\s(:])['‘][^\n'‘’]{1,200}(?:['’](?=\p{L})[^\n'‘’]{1,200}){0,5}['’](?=$|[\s.,;:!?)])`,
  link: String.raw`(?:https?:\/\/|www\.)\S*[\p{L}\p{N}/]|(?:[\w-]+\.)+(?:com|net|org|shop|store|example)\b(?:\/\S*[\w/])?`,
  phone: String.raw`(?<![\p{N}\p{Sc}.,])\+?\(?\d(?:[ ()-]{0,2}\d){7,14}(?![\p{L}\p{N}%]|[.,:]\d)`,
  percent: String.raw`\d+(?:[.,]\d+)?\s?(?:%|percent\b|per cent\b|pct\b)`,
  // "9:16" and "9 x 16" are one number, and so is "x2".
  number: String.raw`[x×]\d{1,2}(?![\p{L}\d])|\d{1,2}(?::| ?[x×] ?)\d{1,2}(?![\p{L}\d])|\d+(?:[.,]\d+)*`,
  // "Close-up" is two words, and "it's" is one. "MUG30" is a code, not a number.
  word: String.raw`[\p{L}\p{M}]+\p{N}*(?:['’]\p{L}+)*`,
  mark: String.raw`\n\s*|[^\s\p{L}\p{M}\p{N}]`,
} as const
const NAMES = Object.keys(FORMS) as (keyof typeof FORMS)[]
const FORM = new RegExp(NAMES.map((name) => `(?<${name}>${FORMS[name]})`).join('|'), 'gu')

const NUMBERS: Readonly<Record<string, string>> = {
  ...Object.fromEntries(
    'one two three four five six seven eight nine ten eleven twelve thirteen fourteen fifteen'
      .split(' ')
      .map((word, at) => [word, `${at + 1}`]),
  ),
  twenty: '20',
  thirty: '30',
  forty: '40',
  fifty: '50',
  sixty: '60',
  ninety: '90',
}

/**
 * Short forms that are often written without the apostrophe. "Its", "ill" and "were" are not among
 * them, because they are also words.
 */
const SHORT_FORMS = new Map(
  "don't can't won't isn't aren't wasn't weren't doesn't didn't haven't hasn't hadn't couldn't wouldn't shouldn't i'm i've we've you're you've they're that's what's here's there's let's"
    .split(' ')
    .map((word) => [word.replace("'", ''), word]),
)
const plainOf = (text: string) => text.toLowerCase().replaceAll(/[’‘]/g, "'").normalize()

/** Splits a text into tokens with their positions. */
export function tokensOf(text: string): Token[] {
  const tokens = Array.from(text.matchAll(FORM), ({ 0: raw, index: from, groups = {} }) => {
    const is = NAMES.find((name) => groups[name] !== undefined) ?? 'mark'
    return tokenOf(is, raw, from)
  })
  return withMoney(tokens, text).filter(
    (token, at, all) => !isHyphen(token, all[at - 1], all[at + 1]),
  )
}

/** "Close-up" and "15-second" are read like "close up" and "15 second", and "3-5" is a range. */
const isHyphen = ({ plain, from, to }: Token, before?: Token, after?: Token) =>
  plain === '-' &&
  before?.to === from &&
  after?.from === to &&
  (before.is === 'word' || after.is === 'word')

function tokenOf(is: Token['is'], raw: string, from: number): Token {
  const small = plainOf(raw)
  const plain = SHORT_FORMS.get(small) ?? small
  const token = { is, from, to: from + raw.length, plain }
  if (is === 'quote') return { ...token, plain: '“”', value: raw.slice(1, -1).trim() }
  if (is === 'percent') return { ...token, value: /^[\d.,]+/.exec(raw)?.[0] ?? '' }
  if (is === 'number')
    return {
      ...token,
      value: plain
        .replace(',', '.')
        .replace(/^[x×]/, '')
        .replace(/ ?[x×] ?/, ':'),
    }
  const number = is === 'word' ? NUMBERS[plain] : undefined
  return number === undefined ? token : { ...token, is: 'number', value: number }
}

/** Joins the tokens of one sum, as in "149,50 kr". Sums in quotes and links stay part of these. */
function withMoney(tokens: readonly Token[], text: string): Token[] {
  const sums = sumsIn(text)
  const joined: Token[] = []
  let next = 0
  for (const token of tokens) {
    while ((sums[next]?.at ?? Infinity) + (sums[next]?.written.length ?? 0) <= token.from) next += 1
    const sum = sums[next]
    const isInSum = sum && sum.at <= token.from && token.to <= sum.at + sum.written.length
    if (!isInSum || token.is === 'quote' || token.is === 'link') joined.push(token)
    else if (token.from === sum.at) {
      const { written } = sum
      const to = sum.at + written.length
      const value = moneyAsWritten(sum.sign + sum.sum, written)
      joined.push({ is: 'money', from: sum.at, to, plain: plainOf(written), value })
    }
  }
  return joined
}
