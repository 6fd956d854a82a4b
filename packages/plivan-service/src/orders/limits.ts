import { plainMoney } from '@plivan/contract/money.ts'
import { limitsNamed } from '../words/limits.ts'
import { refusesPrice } from '../words/refusals.ts'
import { textSays } from '../words/sayings.ts'
import { withoutQuotes } from './quotes.ts'

/** Whether a text has letters that are not Latin. */
export const hasNonLatinLetters = (text: string) =>
  /[^\p{Script=Latin}\p{Script=Common}\p{Script=Inherited}]/u.test(text)

export const isOtherLanguage = (text: string) =>
  hasNonLatinLetters(plainMoney(text)) || (textSays('foreign', text) && !textSays('english', text))

export const KEEPS_COLOUR = 'The product keeps the colour that it has in its photo.'
export const NO_LOGOS = 'I make no logos, only videos and pictures for your ads.'
const NO_POSTERS = 'I make no posters or flyers for print. You get a picture for your ads.'
export const NO_TEXTS =
  'I write no emails, posts or captions, only the words on videos and pictures.'

/** The explanation that the operator gets for each thing that the service cannot make. */
const INSTEAD = [
  ['logo', NO_LOGOS],
  ['print', NO_POSTERS],
  ['writing', NO_TEXTS],
  ['voice', 'Nobody speaks in it. Every line stands on the picture.'],
  ['gif', 'I cannot make a GIF. You get a video.'],
  ['free', 'I make nothing for free. You see the price before it starts.'],
  ['carousel', 'I cannot put a carousel together. You get single pictures.'],
  ['colour', KEEPS_COLOUR],
] as const

/**
 * Explains to an operator who asks for print or writing what the service cannot do, before any
 * question about the order.
 */
export function printLimitsIn(asked: string) {
  const { print, writing } = limitsNamed(asked)
  return [...(print ? [NO_POSTERS] : []), ...(writing ? [NO_TEXTS] : [])]
}

/** Says which parts of a request the service cannot do, and what the operator gets instead. */
export function limitsIn(asked: string, { hasOwnWords = false, isVideo = true } = {}): string[] {
  const named = limitsNamed(asked)
  return [
    ...(isVideo && refusesPrice(asked) ? ['The price stays at the end of a video.'] : []),
    ...INSTEAD.flatMap(([limit, told]) => (named[limit] ? [told] : [])),
    ...(named.language && !hasOwnWords
      ? [
          `I write in English only. ${named.language.replace(/^./, (first) => first.toUpperCase())} words in quotation marks appear as you write them.`,
        ]
      : []),
    ...(isOtherLanguage(withoutQuotes(asked))
      ? ['I understand English only. Please check that this is what you meant.']
      : []),
  ]
}
