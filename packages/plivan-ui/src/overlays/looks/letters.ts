import { directionOf, RIGHT_TO_LEFT } from '../entry/direction.ts'
import { BOUND, wordsOf } from './figures.ts'
import { type Html, html } from './html.ts'
import { a, st } from './motion.ts'

const characters = new Intl.Segmenter(undefined, { granularity: 'grapheme' })

/** As a reader counts them: an emoji or a letter with its accent is one. */
export const charactersOf = (text: string) =>
  Array.from(characters.segment(text), ({ segment }) => segment)

const LONG_WORD = 14

/** Whether a word of it, such as a code, needs more than the usual room. */
export const hasLongWord = (text: string) =>
  wordsOf(text).some((word) => charactersOf(word).length > LONG_WORD)

/** As many whole words of a text as fit into `most` characters, and what is left. */
export function firstWords(text: string, most: number) {
  const characters = charactersOf(text)
  if (characters.length <= most) return [text, ''] as const
  const blank = characters.lastIndexOf(' ', most)
  const end = blank > 0 ? blank : most
  return [characters.slice(0, end).join(''), characters.slice(end).join('').trim()] as const
}

interface DrawnWord {
  text: string
  drawn: Html
  /** What parts it from the word before it. */
  blank?: string
}

/**
 * Joins drawn words. A browser places boxes one after another as the whole text runs, so that the two
 * words of a name in the other script would change places: they get a box together.
 */
export function inRuns(words: readonly DrawnWord[]) {
  const all = directionOf(words.map(({ text }) => text).join(' '))
  const runs: { own: string; words: DrawnWord[] }[] = []
  for (const [at, word] of words.entries()) {
    const own = runOf(words, at, all)
    const last = runs.at(-1)
    if (last?.own === own) last.words.push(word)
    else runs.push({ own, words: [word] })
  }
  const joined = (some: readonly DrawnWord[]) =>
    some.map(({ drawn, blank = ' ' }, n) => html`${n > 0 && blank}${drawn}`)
  return runs.map(({ own, words: some }, n) => {
    const drawn = own === all ? joined(some) : html`<span dir="${own}">${joined(some)}</span>`
    return html`${n > 0 && (some[0]?.blank ?? ' ')}${drawn}`
  })
}

const LETTER = /\p{L}/u

/** A number runs with the words before it, and a lone sign as the words on both its sides do. */
function runOf(words: readonly DrawnWord[], at: number, all: string) {
  const isWord = ({ text }: DrawnWord) => LETTER.test(text)
  const word = words[at]
  if (word && isWord(word)) return directionOf(word.text)
  const before = words.slice(0, at).findLast(isWord)
  const after = words.slice(at + 1).find(isWord)
  const own = before ? directionOf(before.text) : all
  return /\d/.test(word?.text ?? '') || (after && directionOf(after.text) === own) ? own : all
}

type Draw = (character: string, index: number) => Html

/**
 * Draws a text character by character. The letters of a word keep together, and words whose
 * letters cannot stand alone are drawn whole. The others keep their direction wherever they stand:
 * the single letters of "25%" would read "%52" among Hebrew words.
 */
export function eachLetter(text: string, draw: Draw) {
  let index = 0
  const drawPart = (part: string) => {
    const characters = RIGHT_TO_LEFT.test(part) ? [part] : charactersOf(part)
    const letters = characters.map((character) => draw(character, (index += 1) - 1))
    return html`<span class="wd ${characters.length > 1 && 'ltr'}">${letters}</span>`
  }
  /** A price keeps together, and its figure and its sign stand as the text runs. */
  const drawWord = (word: string) => {
    const [start = '', ...others] = word.split(BOUND)
    const first = drawPart(start)
    if (others.length === 0) return first
    const bound = others.map((part) => {
      index += 1
      return html`${BOUND}${drawPart(part)}`
    })
    return html`<span class="wd">${first}${bound}</span>`
  }
  return inRuns(
    wordsOf(text).map((word, n) => {
      // The blank counts, so that the pace stays even.
      if (n > 0) index += 1
      return { text: word, drawn: drawWord(word) }
    }),
  )
}

/** Each letter runs the animation a step after the one before. */
export const letters = (
  text: string,
  start: number,
  step: number,
  name: string,
  duration: number,
  easing?: string,
) =>
  eachLetter(
    text,
    (letter, index) =>
      html`<span class="lt" style="${st(a(name, start + index * step, duration, easing))}"
        >${letter}</span
      >`,
  )

/** Each word runs the animation a step after the one before. */
export const wordsPop = (text: string, start: number, step: number, name: string) =>
  inRuns(
    wordsOf(text).map((word, index) => ({
      text: word,
      drawn: html`<span class="wp" style="${st(a(name, start + index * step, 0.45, 'var(--soft)'))}"
        >${word}</span
      >`,
    })),
  )
