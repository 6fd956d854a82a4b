import { LIMIT_LISTS } from '../words/lexicon/limits.ts'
import { limitsNamed } from '../words/limits.ts'

const { LIVING, PLACES } = LIMIT_LISTS
const SEEN = new Set([...LIVING.split(', '), ...PLACES.split(', ')])

/** Such as "dog" and "garden", which mean no dog biscuits and no garden balm. */
export const isPersonOrPlace = (word: string) => SEEN.has(word)

const PARTS_OF_PERSON =
  /^(?:fingers?|wrists?|arms?|shoulders?|necks?|laps?|somebody|someone|me|i(?:['’]m)?)$/

/** The person, animal or place that a request wants to see beside the product, such as "hand". */
export function cannotDraw(request: string) {
  const named = limitsNamed(request).seen?.toLowerCase()
  if (named === undefined) return undefined
  if (/^palms?$/.test(named)) return 'hand'
  // Nobody has a wrist without its person.
  return PARTS_OF_PERSON.test(named) ? 'person' : named
}

/** Said before it costs anything. */
export const withoutThing = (thing: string, hasPhoto: boolean) =>
  hasPhoto
    ? `I cannot add the ${thing}. You will see what is on your photo.`
    : `I cannot add the ${thing}, so you will see the product alone. A photo with the ${thing} in it would do.`
