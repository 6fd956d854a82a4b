import { plainWords } from '@plivan/contract/plain-words.ts'
import { anyPhrase, inQuotes } from '../reading/sentence.ts'
import { cannotDraw } from './cannot-draw.ts'
import { limitsIn } from './limits.ts'
import { type Products, readNote } from './read-request.ts'

/** Words that ask for something else, whatever that may be. */
const ANOTHER = anyPhrase(
  "another, again, different, something else, other, new, retry, redo, fresh, don't like, do not like, not quite, not right, not good, not this, better, 1 more, once more, surprise me".split(
    ', ',
  ),
)

const PRAISE =
  /\b(?:perfect|great|good|love|like|nice|lovely|wonderful|amazing|awesome|super|fine|beautiful|thanks|thank you|ok|okay)\b/i

const WHAT_CHANGES =
  'I can change the words and their place, the price, the length, the shape, the music, the light and the pace, or make another take.'

/** Why the service cannot do what a note asks for, or undefined when it can. */
export function whyUndone(note: string, products: Products = []) {
  if (!/\p{L}/u.test(note)) return undefined
  const thing = cannotDraw(note)
  if (thing) {
    return `I cannot add the ${thing}, and it cost nothing. If you have a photo with the ${thing} in it, ask for a new one and attach it.`
  }
  const [limit] = limitsIn(note, false)
  if (limit) return `${limit} It cost nothing.`
  const { wishes, unread } = readNote(note, products)
  if (unread.length > 0) {
    return `I cannot follow ${inQuotes(unread)}, so nothing changes, and it cost nothing. ${WHAT_CHANGES}`
  }
  if (Object.keys(wishes).length > 0 || ANOTHER.test(plainWords(note))) return undefined
  const start = PRAISE.test(note) ? 'Nothing changes' : 'I do not know what to change'
  return `${start}, and it cost nothing. ${WHAT_CHANGES}`
}
