/* Names and messages are compared word by word, so both go through these functions. */

interface Token {
  word: string
  start: number
  end: number
}

/** Splits a text into words with their positions. Accents, apostrophes and capitals are ignored. */
function tokensOf(text: string): Token[] {
  return [...text.matchAll(/[\p{L}\p{N}][\p{L}\p{N}\p{M}'’]*/gu)].flatMap(({ 0: found, index }) => {
    const word = found
      .normalize('NFKD')
      .toLowerCase()
      .replaceAll(/[^\p{L}\p{N}]/gu, '')
    return word ? { word, start: index, end: index + found.length } : []
  })
}

/** "The Mug’s Set!" becomes "the mugs set". */
export const normalised = (text: string) =>
  tokensOf(text)
    .map(({ word }) => word)
    .join(' ')

export function singular(word: string) {
  if (word.length < 4 || /(?:ss|us|is)$/.test(word)) return word
  if (/(?:sh|ch|ss|x)es$/.test(word)) return word.slice(0, -2)
  if (word.endsWith('ies')) return `${word.slice(0, -3)}y`
  return word.endsWith('s') ? word.slice(0, -1) : word
}

const wordsOf = (text: string) => [...new Set(normalised(text).split(' '))].filter(Boolean)

/** Words that are too common to identify a name. */
const COMMON = new Set(
  'a an the of for and or in on at to with by from my our your its ad campaign'.split(' '),
)

/** The distinctive words of a name. */
export const ownWords = (name: string) => [
  ...new Set(
    wordsOf(name)
      .map(singular)
      .filter((word) => !COMMON.has(word)),
  ),
]

/** Whether `said` contains all the words in the same order. */
export function inOrder(words: readonly string[], said: readonly string[]) {
  let from = 0
  return words.every((word) => {
    const at = said.indexOf(word, from)
    from = at + 1
    return at >= 0
  })
}

/** Whether a normalised text contains a normalised name as whole words. */
export const holds = (text: string, name: string) =>
  name !== '' && ` ${text} `.includes(` ${name} `)

/** Removes a normalised name from a normalised text. */
export const cut = (text: string, name: string) =>
  ` ${text} `.replaceAll(` ${name} `, '  ').replaceAll(/ +/g, ' ').trim()

/** Removes a phrase from the message, or at least the phrase's distinctive words. */
export const without = (message: string, phrase: string, instead = ' ') =>
  replaced(message, placesOf(message, phrase), instead)

/** What follows a name that means a video, as in "the candle video" and "Put Candle into Gifts". */
const AFTER_VIDEO = /^\W*(?:video|reel|clip|film|picture|photo|image|into)\b/i
/** A name and, on the next line, what follows it: "Candle", " to the Candle campaign" */
const TO_ITSELF = /^(.+)\n\W+(?:to|in|on|for)\W+(?:\w+\W+){0,2}\1(?![\p{L}\p{N}])/iu

function meansVideo(message: string, { start, end }: Place) {
  const after = message.slice(end)
  return AFTER_VIDEO.test(after) || TO_ITSELF.test(`${message.slice(start, end)}\n${after}`)
}

/** Removes the name of a campaign, except where it means a video. */
export function withoutCampaign(message: string, name: string) {
  const places = placesOf(message, name).filter((place) => !meansVideo(message, place))
  return replaced(message, places, ' ')
}

/** Whether a message contains a campaign's name only to say which video is meant. */
export function namesOnlyVideo(message: string, name: string) {
  const places = placesOf(message, name)
  return places.length > 0 && places.every((place) => meansVideo(message, place))
}

type Place = Pick<Token, 'start' | 'end'>

/** Finds a phrase in a message, or at least the phrase's distinctive words. */
function placesOf(message: string, phrase: string): Place[] {
  const wanted = normalised(phrase).split(' ')
  if (wanted[0] === '') return []
  const tokens = tokensOf(message)
  const whole = stretchesOf(tokens, wanted)
  const own = ownWords(phrase)
  return whole.length > 0 ? whole : tokens.filter(({ word }) => own.includes(singular(word)))
}

const replaced = (message: string, places: readonly Place[], instead: string) =>
  places.reduceRight(
    (text, { start, end }) => text.slice(0, start) + instead + text.slice(end),
    message,
  )

/**
 * Like `without`, for a sentence in which every word counts. Removes a name only if its words are
 * next to each other: in "Set gift to $300 a week", "week" is not part of "Gift week".
 */
export function withoutName(message: string, name: string) {
  const own = ownWords(name)
  const words = normalised(message).split(' ').map(singular)
  const places = words.flatMap((word, at) => (own.includes(word) ? at : []))
  const between = words.slice(places[0], (places.at(-1) ?? 0) + 1)
  const isWhole = holds(normalised(message), normalised(name))
  const isTogether = between.every((word) => own.includes(word) || COMMON.has(word))
  return isWhole || isTogether ? without(message, name) : message
}

/** The ranges in which the wanted words are adjacent. */
function stretchesOf(tokens: readonly Token[], wanted: readonly string[]) {
  const found: Place[] = []
  let at = 0
  while (at < tokens.length) {
    const stretch = tokens.slice(at, at + wanted.length)
    const [first, last] = [stretch[0], stretch.at(-1)]
    const fits = wanted.every((word, place) => stretch[place]?.word === word)
    if (fits && first && last) found.push({ start: first.start, end: last.end })
    at += fits ? wanted.length : 1
  }
  return found
}
