import { meantWords, SMILEY } from '../plain-words.ts'

const OPENING = String.raw`^\W*(?:(?:(?:hey|hi|hello)(?: there)?|ok|okay|and|so|but|please|sorry|um|well|(?:(?:a|one|1|quick) )*question)\b\W*)*`
/** "Could you tell me what it costs" */
const TELL_ME =
  '(?:(?:(?:can|could|would|will) you )?(?:please |kindly )?(?:tell|explain to) (?:me|us) )?'
const ASKED = new RegExp(
  String.raw`${OPENING}${TELL_ME}(?:(?<=\bquestion )about|how(?! about)|what(?! about| i (?:need|want) is\b)|what's|whats|which|wich|why|who|when|where|did|does|(?:is|are|was(?! [^\w\s]\d)|were)(?! (?:very|too|so|nice|good|fine|great|perfect|beautiful)\b)|(?:if|(?:prices?|costs?) (?:of|for))(?=\b.*\?$)|am i|should|shall|do (?:i|we|you|my|our|they)|do(?! (?:an?|\d+|the|some|it|this|that|these|me|us|not)\b)(?=\b.*\?$)|have (?:i|we|you))\b`,
)
/**
 * "Can you make it shorter?", "Thanks, can you make it shorter?" and "Too slow, something livelier?" are orders.
 * "Can you explain this?" and "Thanks, can I download it?" are questions.
 */
const POLITE_ORDER = new RegExp(
  String.raw`(?:${OPENING}|(?:[,;–—…-]|\b(?:but|thanks|thank you)) (?:(?:and|but|so) )?(?!will (?!you\b)|\w+ (?:i|we) (?!(?:have|add|change|make (?:it|the))\b)))(?:can|could|would|will|may|might|do you think you could|is there any way|how about|what about|maybe|perhaps|is it possible|is there a way|any chance|something (?:(?:more|less|a bit|a little) )*(?!(?:wrong|missing|broken|off|up)\b)\w+(?=\W*$))\b(?!.*\b(?:explain|tell|you say (?:why|what|how|when)|charge me)\b)`,
  'i',
)

/** "A video of the mug?" ends like a question, and begins like none. */
export const beginsAsQuestion = (text: string) => ASKED.test(meantWords(text))

const lastSentence = (text: string) =>
  text
    .trim()
    .replace(SMILEY, '')
    .split(/(?<=[.!?])\s+/)
    .at(-1) ?? ''

/** "Love it! Could it be brighter?" is an order too. */
export const isQuestion = (text: string) =>
  beginsAsQuestion(text) ||
  (lastSentence(text).endsWith('?') && !POLITE_ORDER.test(lastSentence(text)))

/** The question with which a text ends, if any: "That is steep. What does a picture cost?" */
export function lastQuestion(text: string) {
  const last = lastSentence(text)
  return beginsAsQuestion(last) ? last : undefined
}

/** "Can you also make videos in Spanish?" and "Can I use my own photos?" order none yet. */
export const asksWhetherPossible = (text: string) =>
  /\b(?:(?:can|could|do|would) you (?:also |even )?(?:make|do|create|film|offer|have|write|design|run|manage)\b(?! (?:me|us|it|them|this|that|these|an?|one|two|three|the|my|our|\d+)\b)|(?:can|could|may) (?:i|we) \w+ (?:my|our) own\b).*\?\s*$/i.test(
    text,
  )
