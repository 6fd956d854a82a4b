import { beginsAsQuestion } from '@plivan/contract/reading/is-question.ts'
import { readQuestion } from '../../meta/answers/read-question.ts'
import { textSays } from '../../words/sayings.ts'
import type { Shop } from '../shop.ts'

/** Any date will do, because it does not matter here which days a question names. */
const ANY_DAY = '2000-01-01'

/**
 * "Which ads sold best?" asks for numbers, and "drop one" does not. The campaigns are only read if
 * some words may name one.
 */
export function asksForFigures(text: string, campaigns: Shop['campaigns'] = () => []) {
  if (!beginsAsQuestion(text) && !textSays('business', text)) return false
  if (textSays('ahead', text)) return false
  const plain = readQuestion(text, { campaigns: [], ads: [] }, ANY_DAY)
  // "This" may refer to the chat, but not in "this month".
  if (textSays('ofChat', text) && !textSays('ads', text) && !plain.days) return false
  if (plain.unread.length === 0) return plain.topic !== undefined
  const asksHow = textSays('howItDid', text)
  if (!plain.isAboutAds && !asksHow) return false
  const named = readQuestion(text, { campaigns: campaigns(), ads: [] }, ANY_DAY)
  if (named.names.length === 0 || named.unread.length > 0) return false
  const { topic, days } = named
  if (!topic) return asksHow
  // "What does the Fluted vase cost?" asks for the price of a video of it.
  const isPrice = topic.kind === 'figure' && topic.figure === 'spend'
  return !isPrice || days !== undefined || textSays('spent', text)
}
