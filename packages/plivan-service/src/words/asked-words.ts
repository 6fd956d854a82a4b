import { ASKED_LISTS, ASKED_WORDS } from './lexicon/asked-words.ts'
import { type Token, tokensOf } from './tokens.ts'
import { isStop, readerOf } from './wordings.ts'

const read = readerOf(ASKED_WORDS, ASKED_LISTS)

interface About {
  tokens: readonly Token[]
  text: string
}
/** The index of the first token, and the index after the last one */
type Span = readonly [from: number, to: number]

/**
 * Splits a text into tokens. Words for a picture become a quote even without quotation marks, as in
 * "it should say Why wait?" and "add free shipping". If a text has quotation marks, only the words
 * in them become quotes.
 */
export function tokensWithQuotes(text: string): readonly Token[] {
  const tokens = tokensOf(text)
  if (tokens.some(({ is }) => is === 'quote')) return tokens
  const about = { tokens, text }
  const spans: Span[] = []
  // Starts at -1, because the beginning of a text counts as a pause, after which a phrase may
  // begin.
  for (let at = -1; at < tokens.length; at += 1) {
    const span =
      contactAt(at, about) ?? nameAt(at, about) ?? factAt(at, about) ?? wordsAt(at, about)
    if (!span || span[0] < (spans.at(-1)?.[1] ?? 0)) continue
    spans.push(span)
    at = Math.max(at, span[1] - 1)
  }
  return tokens.flatMap((token, at) => {
    const span = spans.find(([from, to]) => from <= at && at < to)
    if (!span) return token
    return at === span[0] ? quoteOf(span, about) : []
  })
}

function quoteOf([first, end]: Span, { tokens, text }: About): Token[] {
  const from = tokens[first]?.from ?? 0
  const to = tokens[end - 1]?.to ?? text.length
  const value = text
    .slice(from, to)
    .replace(/^(?!\S*[.@]\w)(?:dm\b|\p{L})/u, (start) => start.toUpperCase())
  return [{ is: 'quote', from, to, plain: '“”', value }]
}

const isCapital = (at: number, { tokens, text }: About) => {
  const { from = text.length, plain } = tokens[at] ?? {}
  return /^\p{Lu}/u.test(text.slice(from)) && plain !== 'i'
}

/**
 * Whether these words are only a price, such as "Now $10". A price has its own place and does not
 * become a quote.
 */
const isPrice = ([from, to]: Span, { tokens }: About) =>
  tokens.slice(from, to).every((_, place) => read('ofPrice', tokens, from + place))

/** Whether words in lower case are certainly meant for the picture, and not part of the request. */
const isSure = ([from, to]: Span, { tokens }: About) =>
  !tokens.slice(from, to).some((_, place) => read('unsure', tokens, from + place))

/**
 * The words for a picture after this place: "It should say Your first bike", "add that we ship
 * worldwide"
 */
function wordsAt(at: number, about: About): Span | undefined {
  const { tokens } = about
  const capital = read('beforeCapital', tokens, at)
  if (capital && isCapital(capital.to, about) && !read('logo', tokens, capital.to)) {
    const span = spanFrom(capital.to, about)
    // In "Change the text Lights off to Lights on", it is unclear where the new words begin.
    const isFromTo =
      tokens.slice(0, at).some(({ plain }) => plain === 'change') &&
      tokens.some(({ plain }, place) => plain === 'to' && place > at && isCapital(place + 1, about))
    return isPrice(span, about) || isFromTo ? undefined : span
  }
  const start = startBehind(at, about)
  if (start === undefined) return undefined
  const span = spanFrom(start, about)
  return isSure(span, about) && !isPrice(span, about) ? span : undefined
}

function startBehind(at: number, { tokens }: About) {
  const [stated, added, told] = (['stated', 'added', 'told'] as const).map(
    (name) => read(name, tokens, at)?.to,
  )
  if (stated !== undefined && read('statement', tokens, stated)) return stated
  if (added !== undefined && read('onlyRead', tokens, added)) return added
  const isShown =
    told !== undefined && tokens[told]?.is !== 'mark' && !read('notShown', tokens, told)
  return isShown ? told : undefined
}

/** The words end with the sentence, or where it turns to something else. */
function spanFrom(start: number, { tokens }: About): Span {
  const wholeAt = (at: number) => read('goesWith', tokens, at)?.to ?? at + 1
  let end = wholeAt(start)
  while (end < tokens.length && !isStop(tokens, end) && !read('goesOn', tokens, end))
    end = wholeAt(end)
  const isQuestion = tokens
    .slice(0, start)
    .some(({ plain }) => /^(?:can|could|will|would)$/.test(plain))
  const isWithMark = tokens[end]?.plain === '!' || (tokens[end]?.plain === '?' && !isQuestion)
  return [start, isWithMark ? end + 1 : end]
}

/**
 * A fact before this place that the picture should mention: "We bake on Sundays, can you mention
 * that"
 */
function factAt(at: number, about: About): Span | undefined {
  const { tokens } = about
  const isFilm = read('filmForThat', tokens, at) !== undefined
  if (at < 1 || !(isFilm || read('mentionThat', tokens, at))) return undefined
  let start = at
  while (!isStop(tokens, start - 1)) start -= 1
  start = read('greeting', tokens, start)?.to ?? start
  const span = [start, at] as const
  const isFact = isFilm
    ? read('news', tokens, start)
    : (read('statement', tokens, start) ?? read('onlyRead', tokens, start))
  const isMeant = isFact && !read('noFact', tokens, start) && isSure(span, about)
  return isMeant && start < at && !isPrice(span, about) ? span : undefined
}

/**
 * A phone number, a link or a handle after this place: "Put our phone number on it: 020 7946 0018"
 */
function contactAt(at: number, { tokens }: About): Span | undefined {
  const start = read('contact', tokens, at)?.to ?? -1
  const isHandle = tokens[start]?.plain === '@' || tokens[start + 1]?.plain === '@'
  if (!isHandle && !/^(?:phone|link)$/.test(tokens[start]?.is ?? '')) return undefined
  let end = start + 1
  while (tokens[end]?.from === tokens[end - 1]?.to) end += 1
  return [start, end]
}

/** A name after this place: "Put Books & Beans on it" */
function nameAt(at: number, about: About): Span | undefined {
  const { tokens } = about
  const start = at + 1
  if (!/^(?:put|add)$/.test(tokens[at]?.plain ?? '') || !isCapital(start, about)) return undefined
  let end = start
  while (isCapital(end, about) || /^(?:&|and|of|the)$/.test(tokens[end]?.plain ?? '')) end += 1
  return end > start + 1 && read('goesOn', tokens, end) ? [start, end] : undefined
}
