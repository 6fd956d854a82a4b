import { intentOf } from './intent.ts'
import { placesSaying } from './sayings.ts'

/** What is left of a text whose writer wants nothing of it any more */
const NOTHING = 'Fine'

/**
 * A text without what somebody takes back in it. "Brighter. No, leave it" asks for nothing, and neither does "my wife
 * finds it too dark, but I like it".
 */
export function stillWanted(text: string) {
  // "Never mind, thanks" is said of what was written earlier.
  if (intentOf(text) === 'stop') return text
  const start = Math.max(0, ...placesSaying('takesBack', text).map(({ to }) => to))
  const overruled = placesSaying('overrules', text).find(({ from }) => from >= start)
  const left = overruled
    ? text.slice(start, overruled.from) + text.slice(overruled.to)
    : text.slice(start)
  return left === text || /\p{L}/u.test(left) ? left : NOTHING
}
