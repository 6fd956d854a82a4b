import { levelsOf } from '../entry/direction.ts'
import type { DerivedWords } from '../kit-scripts/kit.ts'
import { wordsOf } from './figures.ts'

export const cap = (text: string) => text.charAt(0).toUpperCase() + text.slice(1)

/** As typed, with a full stop, or nothing. */
export const said = (text = '') => (text.trim() ? `${text.trim()}.` : '')

/** For looks that are nothing without it. Their layer is refused instead of drawn empty. */
export function needed(text: string | undefined, what: string) {
  if (!text?.trim()) throw new Error(`The look needs ${what}`)
  return text.trim()
}

const joined = (...parts: (string | undefined)[]) => wordsOf(parts.join(' ')).join(' ')

export const fullTxt = ({ pre, big, post }: DerivedWords) =>
  needed(joined(pre, big, post), 'an offer')

export const fullCap = (w: DerivedWords) => cap(fullTxt(w))

/** The offer's figure or key word. */
export const bigTxt = ({ big }: DerivedWords) => needed(joined(big), 'an offer')

/** What comes after it. */
export const postTxt = ({ post }: DerivedWords) => joined(post)

/** What the sentence says besides the offer. */
export function rest({ sentence = '', offer = '', line = '' }: DerivedWords) {
  const at = offer ? sentence.toLowerCase().indexOf(offer.toLowerCase()) : -1
  const without =
    at < 0 ? sentence : `${sentence.slice(0, at)} ${sentence.slice(at + offer.length)}`
  // A full stop inside "$19.99" and the colon of "10:30" end nothing.
  return joined(without.replaceAll(/[,.:;!]+(?=\s|$)/g, ' ')) || joined(line)
}

/** "code SLOW25", or nothing without a code. */
export const codeTxt = ({ code = '' }: DerivedWords, before = 'code ') =>
  code.trim() ? before + code.trim().toUpperCase() : ''

/** The texts that there are, with a dot between them. One in another direction keeps its signs. */
export const dotted = (...texts: (string | undefined)[]) =>
  texts.flatMap((text) => (text?.trim() ? apart(text) : [])).join(' · ')

const apart = (text: string) => (levelsOf(text).some(Boolean) ? `\u2068${text}\u2069` : text)
