import { lookOf } from '../phrases/read-look.ts'
import { isPause, isWord, means } from '../senses.ts'
import { mediaOf } from './read-channel.ts'
import { type Step, thingUntil } from './reading.ts'
import { endsCount, isKept, isMaterial, isNamedBehind, isPraised, withSome } from './thing-words.ts'

export const readMedia: Step = (reading, sense, next) => {
  if (!means(sense, 'media')) return undefined
  const { about, start, at, thing, beside } = reading
  const { senses } = about
  if (isNamedBehind(start, at, senses)) return 'none'
  // "To post before", "film it outside"
  if (sense.plain === 'post' && isWord(senses[start - 1], 'to') && at === start) return 'none'
  if (isWord(next, 'it', 'them') && at === start) return 'none'
  const isPraise = !about.isNew && thing.isArticle && isPraised(start, at, senses)
  if (isPraise || (thing.slugs.length === 0 && isMaterial(start, at, about)))
    return { to: at + 1, says: [{ is: 'talk' }] }
  // "A video for our Sunday post", "a picture. It's for a poster in the window", but not "for the lamp a picture"
  const before = senses.slice(Math.max(0, start - (thing.isArticle ? 1 : 3)), at)
  const whose = before.slice(before.findLastIndex((each) => isWord(each, 'for')))
  const isPurpose =
    sense.means.media !== 'video' &&
    isWord(whose[0], 'for') &&
    whose.every((each) => each.is !== 'product' && !isPause(each))
  // "Can I use it for printed flyers?", but not "swap one for a picture"
  const isPrinted = !about.isNew && !/^(?:picture|photo|image)s?$/.test(sense.plain)
  const isOrdered = isPrinted || senses.slice(0, start).some((each) => means(each, 'media'))
  // "Our last flyer had it wrong"
  const isOld = !about.isNew && thing.isThe && /^(?:flyer|poster|leaflet)s?$/.test(sense.plain)
  if (isOld) return { to: at + 1, says: [{ is: 'talk' }] }
  if (isPurpose && isOrdered && thing.count === undefined)
    return { to: at + 1, says: [{ is: 'talk' }] }
  // "Wedding photos from €900" are what the shop sells.
  const isSold = next?.plain === 'from' && senses[at + 2]?.is === 'money'
  if (isSold && thing.count === undefined && !thing.isArticle) return 'none'
  // "By ad" and "my ads" order none.
  const isNamed =
    thing.isArticle ||
    thing.isMore ||
    thing.count !== undefined ||
    thing.slugs.length + beside.length > 0
  if (sense.means.media === 'ad' && !isNamed) return 'none'
  // "One picture more"
  if (isWord(next, 'more') && endsCount(senses[at + 2]))
    return thingUntil(reading, at + 2, { media: mediaOf(thing, sense), isMore: true })
  // "Picture is super, video too dark"
  const isJudged =
    isKept(senses[start - 1]) ||
    means(next, 'is', 'praise', 'bit') ||
    isWord(next, 'yes', 'needs') ||
    (next?.plain.endsWith('er') && lookOf(next)) ||
    (means(next, 'turn') && !isPause(senses[at + 2]))
  const isTold = !about.isNew && !isNamed && isJudged
  const media = { media: mediaOf(thing, sense), ...(isTold && { isThe: true }) }
  return thingUntil(reading, at + 1, withSome({ ...thing, ...media }, sense))
}
