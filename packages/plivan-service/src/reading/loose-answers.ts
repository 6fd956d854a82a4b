import { plainWords } from '@plivan/contract/plain-words.ts'
import { isQuestion } from '@plivan/contract/reading/is-question.ts'
import { FILLERS, knownWords, openSentence, wordsOf } from '@plivan/contract/reading/sentence.ts'
import { intentOf } from '../words/intent.ts'
import { ORDINAL, placeOf } from './ordinals.ts'

/** Words that leave the choice open: "You pick one", "Whatever works best", "Yes". */
const CHOOSING = wordsOf(`
  choose choice decide pick select surprise suggest recommend any anything whatever whichever best better
  care mind dunno idk idea ideas clue expert trust call either unsure sure yes yep ok okay go continue looks thanks skip none else bestseller
`)
/** Words that do not distinguish one option from another. */
const BESIDE_CHOICE = wordsOf(`
  ${[...FILLERS, ...CHOOSING].join(' ')}
  1 which not no don't dont doesn't doesnt matter something up works work fits sells option number nr think favourite favorite fine good great most you're
`)

const ORDINALS = ORDINAL.split('|')
const KNOWN = { words: knownWords(BESIDE_CHOICE, new Set(ORDINALS)) }

/** "Merry Christmas" alone may mean the option of that name. "Good morning" picks nothing. */
const GREETING = /^(?:merry|happy) .*/
const wordsIn = (text: string): string[] => {
  const said = openSentence(text, KNOWN).said || GREETING.exec(plainWords(text))?.[0]
  return said?.match(/[\p{L}\p{N}']+/gu) ?? []
}
/** Matches "No. 2" and "Let's take 2", but not "Take 3, pay 2". */
const NUMBER =
  /^\W*(?:(?:let's|we|we'll|i|i'll|i'd) (?:take|like|choose|pick|prefer|go with) )?(?:(?:the |number|nr|no|option|idea)\W*)*([1-9])(?: (?:please|pls))?\W*$/

interface Option {
  id: string
  label: string
}

interface Pick {
  /** Undefined if the operator leaves the choice open. */
  id: string | undefined
  /** Anything said in addition, as in "the second one, but square". */
  more: string
}

/** The option that a text picks, or undefined if the text is about something else. */
export function pickIn(text: string, options: readonly Option[]): Pick | undefined {
  const picked = pickOf(text, options)
  if (picked) return { ...picked, more: '' }
  const { index = 0, 0: pause = '' } = PAUSE.exec(text) ?? {}
  const start = pause && options.length > 0 ? pickOf(text.slice(0, index), options) : undefined
  return start ? { ...start, more: text.slice(index + pause.length) } : placeIn(text, options)
}

const PAUSE = /,? but |[,.;:] | and /i
/** Matches "the second one" and “October in a jar”, but not "the first cup of the day". */
const PLACE = new RegExp(
  String.raw`\bthe (${ORDINAL})(?: (?:one|idea|option)\b|(?=\W*$|[,.;:!]| (?:and|but|please|is|sounds|looks)\b))|\b(?:number|option|idea) ([1-4]|one|two|three|four)\b|[“„"]([^“”„"]+)[”“"]`,
  'gi',
)
/**
 * Words that turn "the second one" into a choice. "Get the second one free", "Be the first one to
 * smell it" and "Our number one gift" are lines for a film.
 */
const CHOSEN =
  /\b(?:takes?|use|like[sd]?|love[sd]?|prefer(?:s|red)?|wants?|chooses?|chose|pick(?:s|ed)?|do|make|says?|said|rather|maybe|perhaps|definitely|must be|(?:go|going|votes?|decided) (?:with|for|on)) $/i
const GOES_ON =
  /^(?:\W*$|[,.;:!?] | (?:and|but|please|best|most|more|better|in|with|without|as|now)\b)/i
const PRAISED =
  /^ (?:is|sounds|looks) (?:\w+ )?(?:good|great|nice|best|better|perfect|fine|lovely|fun|cool|amazing|awesome|wonderful|fantastic|brilliant|beautiful|super)\b/i
const REFUSED = /n['’]t\b|\b(?:not|no(?!,)|never|without|hate)\b/i

/**
 * "Let's take the second one" and "My wife likes number 2" pick one, whatever else the text says.
 */
function placeIn(text: string, options: readonly Option[]): Pick | undefined {
  const [place, another] = text.matchAll(PLACE)
  if (!place || another || isQuestion(text)) return undefined
  const [words, nth, number = '', title] = place
  const [before, behind] = [text.slice(0, place.index), text.slice(place.index + words.length)]
  const isChosen = title || PRAISED.test(behind) || (CHOSEN.test(before) && GOES_ON.test(behind))
  if (!isChosen || REFUSED.test(before)) return undefined
  const meant = title
    ? options.find(({ label }) => plainWords(label) === plainWords(title))
    : options.at(nth ? placeOf(nth.toLowerCase()) : Number(plainWords(number)) - 1)
  const [next = '', ...others] = behind.split(PAUSE)
  const isPraise = /^\W*(?:(?:is|sounds|looks|best|most|more|better|please)\b|$)/i.test(next)
  const more = [...before.split(PAUSE).slice(0, -1), isPraise ? '' : next.trim(), ...others]
  return meant && { id: meant.id, more: more.filter(Boolean).join('. ') }
}

const REFUSING =
  /^\W*(?:not|no|without|skip|drop|remove|any(?:thing|one)? (?:but|except)|i (?:don['’]t|do not) (?:like|want)) (?:the|my|our)\b/i

/** Whether a text refuses an option: "not the mug". "Not the mug, the lamp" picks another one. */
export function refusesOption(text: string, options: readonly Option[]) {
  const [refusal] = REFUSING.exec(text) ?? []
  // "Not the sun" refuses all ideas with the sun in them.
  return [options, ...options.map((each) => [each])].some(
    (some) => refusal && pickOf(`the${text.slice(refusal.length)}`, some)?.id !== undefined,
  )
}

function pickOf(text: string, options: readonly Option[]): { id: string | undefined } | undefined {
  const intent = intentOf(text)
  if (intent === 'undecided') return { id: undefined }
  if (options.length === 0 || intent === 'lost') return undefined
  const words = wordsIn(text)
  const [, number] = NUMBER.exec(plainWords(text)) ?? []
  const named =
    options.find(({ label }) => wordsIn(label).join(' ') === words.join(' ')) ??
    (number && options[Number(number) - 1])
  if (named) return { id: named.id }
  const told = words.filter((word) => !BESIDE_CHOICE.has(word))
  const [first, another] = told
  if (!first) {
    const isLeft = intent === 'thanks' || words.some((word) => CHOOSING.has(word))
    return isLeft ? { id: undefined } : undefined
  }
  // "Wait a second" does not pick the second option.
  const isAlone = !another && !/\ba second\b/i.test(text)
  const isPlace = isAlone && ORDINALS.includes(first) && !REFUSING.test(text)
  // "Without the mug" picks nothing. "The idea with October" picks "October in a jar".
  const called = REFUSING.test(text)
    ? []
    : options.filter(({ label }) => told.every((word) => wordsIn(label).includes(word)))
  const chosen = isPlace ? options.at(placeOf(first)) : called.length === 1 && called[0]
  return chosen ? { id: chosen.id } : undefined
}
