import { meantWords, SMILEY } from '../plain-words.ts'

const OPENING = String.raw`^\W*(?:(?:(?:hey|hi|hello)(?: there)?|ok|okay|and|also|so|but|please|sorry|um|well|(?:(?:a|one|1|quick) )*question)\b\W*)*`
/** "Could you tell me what it costs" */
const TELL_ME =
  '(?:(?:(?:can|could|would|will) you )?(?:please |kindly )?(?:tell|explain to) (?:me|us) )?'
const ASKED = new RegExp(
  String.raw`${OPENING}${TELL_ME}(?:(?<=\bquestion )about|how(?! about)|what(?! about| if| i (?:need|want) is\b)|what's|whats|which|wich|why(?! not)|who|when|where|did|does|(?:is|are|was(?! [^\w\s]\d)|were)(?! (?:very|too|so|nice|good|fine|great|perfect|beautiful|ok|okay|not|thinking|wondering|hoping|an? (?:bit|little|tad|touch))\b)|(?:if|(?:prices?|costs?) (?:of|for))(?=\b.*\?$)|am i|will (?:i|it|they|that|this|the|there)|should|shall|(?<!\bplease )do (?:i|we|you|my|our|they)|do(?! (?:an?|\d+|the|some|it|this|that|these|me|us|not)\b)(?=\b.*\?$)|have (?:i|we|you)|(?:can|could|may) (?:i|we) (?:use|upload|send|attach) (?:my|our) own)\b`,
)
/** "Too slow, could you …", "Thanks can we …" */
const CLAUSE = String.raw`(?:${OPENING}|(?:[,;–—…-]|\b(?:but|thanks|thank you)) (?:(?:and|but|so) )?)`
/** Words that ask for something to be done, not for an answer. */
const WISHES = [
  String.raw`(?:can|could|would|will) you\b(?!.*\b(?:explain|tell|say (?:why|what|how|when)|charge me)\b)`,
  String.raw`(?:can|could|may|might) (?:we|i (?:please )?(?:have|get|add|change|make))\b`,
  // "Could it be brighter", but not "could that be my phone"
  String.raw`(?:can|could) (?!i\b|we\b|you\b|.*\bbe my\b)`,
  String.raw`(?:how|what) about\b|what if\b|why not\b|(?:maybe|perhaps|any chance|is there (?:a|any) way|(?:is|would) it (?:be )?possible|do you think you could)\b`,
  // "It is gloomy, more light?"
  String.raw`(?:more|less|(?:an? )?(?:bit|little|tad|touch)(?: more| less)?) (?!credits?\b|than\b)\w+\W*$`,
  String.raw`something (?:(?:more|less|a bit|a little) )*(?!(?:wrong|missing|broken|off|up)\b)\w+\W*$`,
]
const POLITE_ORDER = new RegExp(`${CLAUSE}(?:${WISHES.join('|')})`, 'i')

/** "A video of the mug?" ends like a question, but does not begin like one. */
export const beginsAsQuestion = (text: string) => ASKED.test(meantWords(text))

const lastSentence = (text: string) =>
  text
    .trim()
    .replace(SMILEY, '')
    .split(/(?<=[.!?])\s+/)
    .at(-1) ?? ''

/** "Love it! Could it be brighter?" is an order, not a question. */
export const isQuestion = (text: string) =>
  beginsAsQuestion(text) ||
  (lastSentence(text).endsWith('?') && !POLITE_ORDER.test(lastSentence(text)))

/** The question with which a text ends, if any: "That is steep. What does a picture cost?" */
export function lastQuestion(text: string) {
  const last = lastSentence(text)
  return beginsAsQuestion(last) ? last : undefined
}

/** "Can you also make videos in Spanish?" and "Can I use my own photos?" order nothing yet. */
export const asksWhetherPossible = (text: string) =>
  /\b(?:(?:can|could|do|would) you (?:also |even )?(?:make|do|create|film|offer|have|write|design|run|manage)\b(?! (?:me|us|it|them|this|that|these|an?|one|two|three|the|my|our|\d+)\b)|(?:can|could|may) (?:i|we) \w+ (?:my|our) own\b).*\?\s*$/i.test(
    text,
  )
