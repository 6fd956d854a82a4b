import { meantWords, plainWords } from '@plivan/contract/plain-words.ts'
import { isQuestion } from '@plivan/contract/reading/is-question.ts'
import { withoutQuotes } from '../orders/quotes.ts'
import { BESIDE, MESSAGES } from './lexicon/messages.ts'
import { means, sensesIn } from './senses.ts'

type Part = keyof typeof MESSAGES
/** The purpose of a message. Only a message that `tells` something can order or change anything. */
export type Intent = Exclude<Part, 'begin'> | 'question' | 'tells'

const beside = new Set(BESIDE.split(', '))

/**
 * Reduces a text to the words that matter, so that "I cannot decide yet" and "don't decide" are the
 * same.
 */
const bare = (words: string) =>
  (
    words.replaceAll(/\b(?:do not|dont|can't|cant|cannot)\b/g, "don't").match(/[\p{L}\p{N}']+/gu) ??
    []
  )
    .filter((word) => !beside.has(word))
    .join(' ')

/** The known phrases, the longest first. */
const PHRASES = (Object.keys(MESSAGES) as Part[])
  .flatMap((is) => MESSAGES[is].split(', ').map((phrase) => ({ is, said: bare(phrase) })))
  .toSorted((one, other) => other.said.length - one.said.length)

/** The purposes of the phrases that make up a text. Empty if the text says anything else. */
function partsOf(text: string) {
  const parts: Part[] = []
  let rest = bare(text)
  while (rest) {
    const phrase = PHRASES.find(({ said }) => `${rest} `.startsWith(`${said} `))
    if (!phrase) return []
    parts.push(phrase.is)
    rest = rest.slice(phrase.said.length + 1)
  }
  return parts.flatMap((is) => (is === 'begin' ? [] : is))
}

/**
 * Matches ideas such as "When the lights go out" and "How it is made". In a question, the verb
 * comes before the subject.
 */
const TELLS_HOW_IT_IS =
  /^\W*(?:how|what|why|when|where|who)(?! (?:much|many)\b| (?:(?:long|soon|often|big|expensive|time|kind) )?(?:is|are|was|were|do|does|did|can|could|will|would|should|has|have)\b|['’]?s\b)[^?]*$/i

export function intentOf(text: string): Intent {
  const said = withoutQuotes(text)
  const parts = [...partsOf(plainWords(said)), ...partsOf(meantWords(said))]
  // In "No, something else" the end counts, and in "No, thanks" the start.
  const [first] = parts
  const last = parts.findLast((is) => is !== 'thanks') ?? first
  if (last) return last
  // "👍" says no more than thanks.
  if (!/[\p{L}\p{N}“]/u.test(said)) return 'thanks'
  return isQuestion(said) && !TELLS_HOW_IT_IS.test(said) ? 'question' : 'tells'
}

/**
 * "I don't like this idea, another one please" and "a different idea, something funny", but not "I
 * have another idea: …"
 */
export function wantsOtherIdea(text: string) {
  const words = plainWords(withoutQuotes(text))
  const isOther = (part: string) => partsOf(part).includes('otherIdea') && !OWN_IDEA.test(part)
  return (
    intentOf(text) === 'otherIdea' ||
    (/\b(?:idea|concept)s?\b/.test(words) &&
      (likes(text) ? words : words.replaceAll(ANOTHER_ONE, 'another idea'))
        .split(/[.,;:!?]+/)
        .some(isOther))
  )
}
const OWN_IDEA = /^\W*(?:(?:but|and|so) )?i(?:'ve| have| had| got)\b/
const ANOTHER_ONE = /\b(?:another|different) 1\b/g

/** "I love this idea, another one please" wants one more video. */
function likes(text: string) {
  const senses = sensesIn(text, [])
  return (
    senses.some((sense) => means(sense, 'love', 'praise')) &&
    !senses.some((sense) => means(sense, 'refuse', 'unsure', 'bad'))
  )
}
