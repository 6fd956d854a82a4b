import { cannotDraw, withoutThing } from '../../orders/cannot-draw.ts'
import { limitsIn } from '../../orders/limits.ts'
import { ownWordsIn } from '../../orders/read-brief.ts'
import { readWishes, SECONDS_MAX, SECONDS_MIN, secondsIn } from '../../orders/read-wishes.ts'
import { COUNT_MAX } from '../asked-work.ts'
import { FREE_LABEL } from '../price.ts'
import type { Shop } from '../shop.ts'
import { latestRequest, openRequests, type TicketFile } from '../ticket-file.ts'
import { logoOfRequest, photographed, photoOfRequest } from './photographed.ts'
import { askedIn, productIn } from './questions.ts'

/**
 * What somebody has asked for and will not get, with what comes instead. The plan says it, and does not
 * start without a yes.
 */
export function leftOut(file: TicketFile, shop: Shop): string[] {
  const { media, isTooMany } = askedIn(file, shop)
  if (shop.isPast || file.labels.includes(FREE_LABEL) || media.length === 0) return []
  const texts = ownTexts(file, shop)
  const all = texts.join('\n')
  const thing =
    texts.map(cannotDraw).findLast(Boolean) ?? (showsPerson(file) ? 'person' : undefined)
  const seconds = texts.map(secondsIn).findLast(Boolean) ?? SECONDS_MIN
  const possible = Math.min(SECONDS_MAX, Math.max(SECONDS_MIN, seconds))
  const isVideo = media.some((each) => each.media === 'video')
  const hasOwnWords = Boolean(readWishes(all, { seconds: SECONDS_MIN }).lines?.length)
  const hasPhoto =
    photoOfRequest(file) !== undefined ||
    (productIn(file, shop) === null && photographed(file) !== undefined)
  return [
    ...(thing ? [withoutThing(thing, hasPhoto)] : []),
    ...limitsIn(all, hasOwnWords),
    ...(isTooMany ? [`I make up to ${COUNT_MAX} at once. Ask for the others after these.`] : []),
    ...(isVideo && seconds !== possible
      ? [`A video has ${SECONDS_MIN} to ${SECONDS_MAX} seconds, so you get ${possible}.`]
      : []),
    ...(/\blogo\b/i.test(all) ? withoutLogo(file, shop, isVideo) : []),
  ]
}

function withoutLogo(file: TicketFile, { house }: Shop, isVideo: boolean) {
  if (!isVideo) return ['I put logos on videos only, so this comes without yours.']
  return house.logo || logoOfRequest(file)
    ? []
    : ['I do not have your logo yet. Attach it, or add it under Settings.']
}

/** The operator's own words about what is made. A "Cat on a mat" may be what the shop sells. */
function ownTexts(file: TicketFile, { products }: Shop) {
  const { idea } = latestRequest(file).answers
  return [...openRequests(file).map(({ text }) => ownWordsIn(text)), idea]
    .filter((text) => typeof text === 'string')
    .map((text) => products.reduce((rest, { name }) => rest.replaceAll(name, 'it'), text))
}

const showsPerson = ({ messages }: TicketFile) =>
  messages.some(({ attachments }) => attachments.some(({ role }) => role === 'person'))
