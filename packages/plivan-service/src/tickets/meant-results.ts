import { plainWords } from '@plivan/contract/plain-words.ts'

const PLACES = ['first|1st', 'second|2nd', 'third|3rd', 'fourth|4th', 'last']
const NAMED = new RegExp(
  String.raw`\b(?:the )?(?:${PLACES.map((words) => `(${words})`).join('|')}) (?:1|video|picture|image|ad)\b`,
  'g',
)

/** "The second one slower" is sent for all results that wait, and means one of them. */
export function meantResults(message: string, variantIds: string[]) {
  const words = plainWords(message)
  const [named, ...others] = words.matchAll(NAMED)
  const place = named?.slice(1).findIndex(Boolean) ?? -1
  const meant = variantIds.at(place === PLACES.length - 1 ? -1 : place)
  if (!named || others.length > 0 || !meant) {
    return { variantIds, note: message }
  }
  return { variantIds: [meant], note: words.replace(named[0], 'it') }
}
