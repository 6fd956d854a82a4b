import { plainWords } from '@plivan/contract/plain-words.ts'
import { anyOf } from '@plivan/contract/word-patterns.ts'
import { ORDINAL, placeOf } from './ordinals.ts'

const whole = (words: string) => new RegExp(String.raw`^\W*${anyOf(words)}\W*$`, 'u')

const NOTHING = whole(
  "never ?mind(?: (?:it|that))?, forget (?:it|that|about (?:it|that)), (?:please )?(?:stop|cancel)(?: (?:it|that|this|everything))?, no(?: thanks| thank you), not now, leave it, i changed my mind, i don't want (?:it|this|that)(?: any ?more)?",
)
/** Whoever says "never mind" wants nothing made. */
export const wantsNothing = (text: string) => NOTHING.test(plainWords(text))

const THANKS = whole('(?:many )?thanks?(?: you)?(?: (?:so|very|a))?(?: (?:much|lot))?')
export const isThanks = (text: string) => THANKS.test(plainWords(text))

const ANY = whole(
  "(?:please )?surprise me, you (?:choose|decide|pick)(?: 1)?, (?:it is |it's )?(?:up to you|your choice), any(?: (?:of (?:them|these)|1|idea))?, anything, whatever(?: you (?:like|want))?, whichever(?: (?:is|you think is) best)?, (?:the )?best(?: 1)?, i (?:don't|do not) (?:know|care|mind), idk, not sure, no idea, (?:it )?doesn't matter, yes, ok(?:ay)?, sure, skip(?: (?:it|this))?, none(?: of (?:them|these))?, something else",
)
/** "You choose" picks none of the options, and names nothing else. */
export const leavesChoice = (text: string) => ANY.test(plainWords(text)) || isThanks(text)

const NTH = new RegExp(
  String.raw`^(?:(?:the )?(${ORDINAL})(?: (?:1|idea|option))?|(?:(?:number|option|idea) )?([1-9]))(?: please)?\W*$`,
)

/** The option that words name by its label or its place, such as "the second one". */
export function optionNamed<Option extends { label: string }>(
  text: string,
  options: readonly Option[],
) {
  const words = plainWords(text)
  const [, ordinal, number] = NTH.exec(words) ?? []
  return (
    options.find(({ label }) => plainWords(label) === words) ??
    (ordinal ? options.at(placeOf(ordinal)) : options[Number(number) - 1])
  )
}
