import { plainWords } from '@plivan/contract/plain-words.ts'
import { ORDINAL, placeOf, withOrdinals } from '../reading/ordinals.ts'

const NAMED = new RegExp(String.raw`\b(?:the )?(${ORDINAL}) (?:1|video|picture|image|ad)\b`, 'g')

/** "The second one slower" is sent for all results that wait, and means one of them. */
export function meantResults(message: string, variantIds: string[]) {
  const words = plainWords(withOrdinals(message))
  const [named, ...others] = words.matchAll(NAMED)
  const meant = variantIds.at(placeOf(named?.[1] ?? ''))
  if (!named || others.length > 0 || !meant) {
    return { variantIds, note: message }
  }
  return { variantIds: [meant], note: words.replace(named[0], 'it') }
}
