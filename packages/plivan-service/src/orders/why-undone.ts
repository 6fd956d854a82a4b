import { says } from '../word-patterns.ts'
import { cannotDraw } from './cannot-draw.ts'
import { limitsIn } from './limits.ts'
import { readWishes, SECONDS_MIN } from './read-wishes.ts'

/** Words that ask for something else, whatever that may be. */
const ANOTHER = says(
  "another, again, different, something else, other, new, retry, redo, fresh, don['’]?t like, not (?:quite|right|good|this), better, once more, surprise",
)
const NO_LETTERS = /^\W*$/

const WHAT_CHANGES =
  'This is something that I cannot do, and it cost nothing. I can change the words and their place, the length, the shape, the music, the light and the pace, or make another take.'

/** Why the service cannot do what a note asks for, or undefined when it can. */
export function whyUndone(note: string) {
  const thing = cannotDraw(note)
  if (thing) {
    return `I cannot add the ${thing}, and it cost nothing. If you have a photo with the ${thing} in it, ask for a new one and attach it.`
  }
  const [limit] = limitsIn(note, false)
  if (limit) return `${limit} It cost nothing.`
  const canDo =
    NO_LETTERS.test(note) ||
    ANOTHER.test(note) ||
    Object.keys(readWishes(note, { seconds: SECONDS_MIN })).length > 0
  return canDo ? undefined : WHAT_CHANGES
}
