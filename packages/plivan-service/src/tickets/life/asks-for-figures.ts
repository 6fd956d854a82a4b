import { beginsAsQuestion } from '@plivan/contract/reading/is-question.ts'
import { readQuestion } from '../../meta/answers/read-question.ts'
import type { Shop } from '../shop.ts'

const FIGURES =
  /\b(?:how|numbers|figures|results|sales|revenue|spend|spent|orders|clicks|roas|report)\b/i
const ADS = /\b(?:ads?|campaigns?|clicks?)\b/i
/** "What did this cost?", "How much is a change?" and "Why so expensive?" ask about the chat itself. */
const OF_CHAT = /\b(?:this|that|it|changes?|expensive)\b/i

const SPENT = /\bspen[dt]\b/i
const HOW_IT_DID = /\bhow did\b(?! you\b).+\bdo\b/i

/** Which days a question names does not matter here. */
const ANY_DAY = '2000-01-01'

/**
 * "Which ads sold best?" asks for numbers, and "drop one" does not. The campaigns are read only for words
 * that may name one.
 */
export function asksForFigures(text: string, campaigns: Shop['campaigns'] = () => []) {
  if (!beginsAsQuestion(text) && !FIGURES.test(text)) return false
  const plain = readQuestion(text, { campaigns: [], ads: [] }, ANY_DAY)
  // "This month" is a time.
  if (OF_CHAT.test(text) && !ADS.test(text) && !plain.days) return false
  if (plain.unread.length === 0) return plain.topic !== undefined
  if (!plain.isAboutAds && !HOW_IT_DID.test(text)) return false
  const named = readQuestion(text, { campaigns: campaigns(), ads: [] }, ANY_DAY)
  if (named.names.length === 0 || named.unread.length > 0) return false
  const { topic, days } = named
  if (!topic) return HOW_IT_DID.test(text)
  // "What does the Fluted vase cost?" asks for the price of a video of it.
  const isPrice = topic.kind === 'figure' && topic.figure === 'spend'
  return !isPrice || days !== undefined || SPENT.test(text)
}
