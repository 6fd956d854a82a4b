import type { Direction } from '../entry/direction.ts'
import { wordsOf } from './figures.ts'
import { type Html, html } from './html.ts'
import { anim, st } from './motion.ts'
import { drawInReadingOrder, type Piece } from './reading-order.ts'

const characters = new Intl.Segmenter(undefined, { granularity: 'grapheme' })

/** Splits a text into visible characters: an emoji or an accented letter counts as one. */
export const charactersOf = (text: string) =>
  Array.from(characters.segment(text), ({ segment }) => segment)

const LONG_WORD = 14

/** Whether the text contains a very long word, such as a code. */
export const hasLongWord = (text: string) =>
  wordsOf(text).some((word) => charactersOf(word).length > LONG_WORD)

/** Splits a text after as many whole words as fit into `most` characters. */
export function firstWords(text: string, most: number) {
  const characters = charactersOf(text)
  if (characters.length <= most) return [text, ''] as const
  const blank = characters.lastIndexOf(' ', most)
  const end = blank > 0 ? blank : most
  return [characters.slice(0, end).join(''), characters.slice(end).join('').trim()] as const
}

type Draw = (character: string, index: number) => Html

/**
 * Draws a text character by character. The letters of a word stay together. Right-to-left words are
 * drawn whole, since their letters may join.
 */
export function eachLetter(text: string, draw: Draw, direction?: Direction) {
  let index = 0
  let latest = 0
  const drawPiece = ({ text: piece, word, fromRight }: Piece) => {
    // Counts the spaces between words, so that the pace stays even.
    index += word - latest
    latest = word
    const characters = fromRight ? [piece] : charactersOf(piece)
    const letters = characters.map((character) => draw(character, (index += 1) - 1))
    return html`<span class="wd">${letters}</span>`
  }
  return drawInReadingOrder(wordsOf(text).join(' '), drawPiece, { parted: true, direction })
}

/** Each letter starts the animation one step after the letter before it. */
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
      html`<span class="lt" style="${st(anim(name, start + index * step, duration, easing))}"
        >${letter}</span
      >`,
  )

/** Each word starts the animation one step after the word before it. */
export const wordsPop = (text: string, start: number, step: number, name: string) =>
  drawInReadingOrder(
    wordsOf(text).join(' '),
    ({ text: piece, word }) =>
      html`<span class="wp" style="${st(anim(name, start + word * step, 0.45, 'var(--soft)'))}"
        >${piece}</span
      >`,
  )
