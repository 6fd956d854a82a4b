import { bidiLevels } from '../entry/direction.ts'
import type { DerivedWords } from '../kit-scripts/kit.ts'
import { wordsOf } from './figures.ts'

export const cap = (text: string) => text.charAt(0).toUpperCase() + text.slice(1)

/** The typed text with a full stop, or an empty string if there is no text. */
export const said = (text = '') => (text.trim() ? `${text.trim()}.` : '')

/**
 * Returns a text that the look requires. Throws if it is missing, so that the layer is refused
 * instead of drawn empty.
 */
export function needed(text: string | undefined, what: string) {
  if (!text?.trim()) throw new Error(`The look needs ${what}`)
  return text.trim()
}

const joined = (...parts: (string | undefined)[]) => wordsOf(parts.join(' ')).join(' ')

export const fullTxt = ({ pre, big, post }: DerivedWords) =>
  needed(joined(pre, big, post), 'an offer')

export const fullCap = (w: DerivedWords) => cap(fullTxt(w))

/** The number or key word of the offer. */
export const bigTxt = ({ big }: DerivedWords) => needed(joined(big), 'an offer')

/** The part of the offer after its number or key word. */
export const postTxt = ({ post }: DerivedWords) => joined(post)

/** The sentence without the offer, or `line` if nothing is left. */
export function rest({ sentence = '', offer = '', line = '' }: DerivedWords) {
  const at = offer ? sentence.toLowerCase().indexOf(offer.toLowerCase()) : -1
  const without =
    at < 0 ? sentence : `${sentence.slice(0, at)} ${sentence.slice(at + offer.length)}`
  // Keeps the punctuation inside "$19.99" and "10:30".
  return joined(without.replaceAll(/[,.:;!]+(?=\s|$)/g, ' ')) || joined(line)
}

/** "code SLOW25", or an empty string without a code. */
export const codeTxt = ({ code = '' }: DerivedWords, before = 'code ') =>
  code.trim() ? before + code.trim().toUpperCase() : ''

/**
 * Joins the texts with a dot and skips empty ones. A text in another direction is isolated, so that
 * its punctuation stays in place.
 */
export const dotted = (...texts: (string | undefined)[]) =>
  texts.flatMap((text) => (text?.trim() ? apart(text) : [])).join(' · ')

const apart = (text: string) => (bidiLevels(text).some(Boolean) ? `\u2068${text}\u2069` : text)
