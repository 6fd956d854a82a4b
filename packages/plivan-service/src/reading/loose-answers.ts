import { meantWords, plainWords } from '@plivan/contract/plain-words.ts'
import { FILLERS, knownWords, openSentence, wordsOf } from '@plivan/contract/reading/sentence.ts'
import { anyOf } from '@plivan/contract/word-patterns.ts'
import { ORDINAL, placeOf } from './ordinals.ts'

const saysOnly = (words: string) =>
  new RegExp(String.raw`^\W*${anyOf(words)}(?:\W+${anyOf(words)})*(?:\W+please)?\W*$`, 'u')

const NOTHING = saysOnly(
  "never ?mind(?: (?:it|that))?, forget (?:it|that|about (?:it|that)), (?:stop|cancel|delete)(?: (?:it|that|this|everything|(?:the|my) order))?, no, not now, leave it, i changed my mind, don't (?:make|do) (?:it|that|them), i don't want (?:it|this|that)(?: any ?more)?",
)
/** "Oh well, never mind" */
const HESITATION = /^(?:(?:please|actually|sorry|oh|well|ok|okay)[ ,.]+)+/
/** Whoever says "never mind" wants nothing made. */
export const wantsNothing = (text: string) => NOTHING.test(meantWords(text).replace(HESITATION, ''))

const OTHER_IDEA = saysOnly(
  "(?:(?:give me|show me|try|i want|i'd like|use) )?(?:another|(?:an?|the) (?:other|different|new|second|third)) (?:idea|take|concept), something (?:else|different), (?:i )?(?:don't|do not) like (?:it|this|that)(?: idea)?",
)
export const wantsOtherIdea = (text: string) => OTHER_IDEA.test(plainWords(text))

const THANKS = saysOnly('(?:many )?thanks?(?: you)?(?: (?:so|very|a))?(?: (?:much|lot))?')
/** "👍" */
const NO_WORDS = /^[^\p{L}\p{N}]+$/u
export const isThanks = (text: string) => NO_WORDS.test(text) || THANKS.test(plainWords(text))

/** They decide nothing, whatever was asked, and are neither a name nor a first line. */
const UNDECIDED = saysOnly(
  "(?:i )?(?:(?:really|honestly|still) )?(?:don't|dont|do not|can't|cant|cannot) (?:really )?(?:know|mind|care|decide|choose|say|understand|think of anything)(?: yet)?, (?:(?:i )?haven't|not) decided(?: yet)?, (?:i'm |im |i am )?(?:not (?:really )?sure|unsure|undecided)(?: yet)?, (?:i have )?no (?:idea|clue|preference|opinion), (?:it )?doesn't matter, nothing comes to mind, dunno, idk, you (?:choose|decide|pick|tell me), up to you, your (?:call|choice), (?:i )?leave it to you, surprise me, whatever, skip(?: (?:it|this|that))?, n/a, egal, keine ahnung, weiß (?:ich )?nicht",
)

/** They leave the choice to somebody else: "You pick one", "Whatever works best", "Yes". */
const CHOOSING = wordsOf(`
  choose choice decide pick select surprise suggest recommend any anything whatever whichever best better
  care mind dunno idk idea ideas clue expert trust call either unsure sure yes yep ok okay go continue looks thanks skip none else bestseller
`)
/** Words that do not tell one option from another. */
const BESIDE_CHOICE = wordsOf(`
  ${[...FILLERS, ...CHOOSING].join(' ')}
  1 which not no don't dont doesn't doesnt matter something up works work fits sells option number nr think favourite favorite fine good great most you're
`)

const ORDINALS = ORDINAL.split('|')
const KNOWN = { words: knownWords(BESIDE_CHOICE, new Set(ORDINALS)) }

const wordsIn = (text: string): string[] =>
  openSentence(text, KNOWN).said.match(/[\p{L}\p{N}']+/gu) ?? []
const NUMBER = /^\W*(?:(?:the |number|nr|no|option|idea)\W*)*([1-9])(?: (?:please|pls))?\W*$/

interface Option {
  id: string
  label: string
}

interface Pick {
  /** Undefined when somebody else shall choose. */
  id: string | undefined
  /** What is said beside it, as in "the second one, but square". */
  more: string
}

/** What words pick among some options, or undefined for words that name something else. */
export function pickIn(text: string, options: readonly Option[]): Pick | undefined {
  const picked = pickOf(text, options)
  if (picked) return { ...picked, more: '' }
  const { index = 0, 0: pause = '' } = /,? but |[,.;:] | and /i.exec(text) ?? {}
  const start = pause && options.length > 0 ? pickOf(text.slice(0, index), options) : undefined
  return start && { ...start, more: text.slice(index + pause.length) }
}

const REFUSING = /^\W*(?:not|no|without|skip|drop|remove) (?:the|my|our)\b/i

function pickOf(text: string, options: readonly Option[]): { id: string | undefined } | undefined {
  if (UNDECIDED.test(meantWords(text).replace(HESITATION, ''))) return { id: undefined }
  if (options.length === 0) return undefined
  const words = wordsIn(text)
  const [, number] = NUMBER.exec(plainWords(text)) ?? []
  const named =
    options.find(({ label }) => wordsIn(label).join(' ') === words.join(' ')) ??
    (number && options[Number(number) - 1])
  if (named) return { id: named.id }
  const told = words.filter((word) => !BESIDE_CHOICE.has(word))
  const [first, another] = told
  if (!first) {
    const isLeft = isThanks(text) || words.some((word) => CHOOSING.has(word))
    return isLeft ? { id: undefined } : undefined
  }
  // "Wait a second" names no place.
  const isAlone = !another && !/\ba second\b/i.test(text)
  const isPlace = isAlone && ORDINALS.includes(first)
  // "Without the mug" picks none of its ideas. "The idea with October" names "October in a jar".
  const called = REFUSING.test(text)
    ? []
    : options.filter(({ label }) => told.every((word) => wordsIn(label).includes(word)))
  const chosen = isPlace ? options.at(placeOf(first)) : called.length === 1 && called[0]
  return chosen ? { id: chosen.id } : undefined
}
