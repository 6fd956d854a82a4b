import { intentOf } from './intent.ts'
import { placesSaying } from './sayings.ts'

/** Replaces a text that was taken back, so that it asks for nothing. */
export const TAKEN_BACK = 'Fine'

/**
 * Returns a text without the parts that it takes back. "Brighter. No, leave it" asks for nothing,
 * and neither does "my wife finds it too dark, but I like it".
 */
export function withoutTakenBack(text: string) {
  // "Never mind, thanks" takes back an earlier message.
  if (intentOf(text) === 'stop') return text
  const start = Math.max(0, ...placesSaying('takesBack', text).map(({ to }) => to))
  const overruled = placesSaying('overrules', text).find(({ from }) => from >= start)
  const left = overruled
    ? text.slice(start, overruled.from) + text.slice(overruled.to)
    : text.slice(start)
  return left === text || /\p{L}/u.test(left) ? left : TAKEN_BACK
}
