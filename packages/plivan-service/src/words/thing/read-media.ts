import { lookOf } from '../phrases/read-look.ts'
import { isPause, isWord, means, type Sense } from '../senses.ts'
import { mediaOf } from './read-channel.ts'
import { type Reading, type Step, thingUntil } from './reading.ts'
import { endsCount, isKept, isMaterial, isNamedBehind, isPraised, withSome } from './thing-words.ts'

export const readMedia: Step = (reading, sense, next) => {
  if (!means(sense, 'media')) return undefined
  // "A promo picture" is a picture.
  if (sense.means.media === 'ad' && means(next, 'media')) return 'on'
  const { about, start, at, thing, beside } = reading
  const { senses } = about
  if (isNamedBehind(start, at, senses)) return 'none'
  // "To post before", "film it outside"
  if (sense.plain === 'post' && isWord(senses[start - 1], 'to') && at === start) return 'none'
  if (isWord(next, 'it', 'them') && at === start) return 'none'
  const isPraise = !about.isNew && thing.isArticle && isPraised(start, at, senses)
  const isOther = thing.slugs.length === 0 && isMaterial(start, at, about)
  if (isPraise || isOther || isPurpose(reading, sense))
    return { to: at + 1, says: [{ is: 'talk' }] }
  // "Wedding photos from €900" is what the shop sells.
  const isSold = next?.plain === 'from' && senses[at + 2]?.is === 'money'
  if (isSold && thing.count === undefined && !thing.isArticle) return 'none'
  // "By ad" and "my ads" do not order an ad.
  const isNamed =
    thing.isArticle ||
    thing.isMore ||
    thing.count !== undefined ||
    thing.slugs.length + beside.length > 0
  if (sense.means.media === 'ad' && !isNamed) return 'none'
  const media = mediaOf(thing, sense)
  // In "a carousel, 4 pics" and "one carousel of 4 pictures", the pictures count and the carousel
  // does not.
  if (sense.plain === 'carousel') {
    delete thing.isArticle
    delete thing.count
  }
  // "One picture more"
  if (isWord(next, 'more') && endsCount(senses[at + 2]))
    return thingUntil(reading, at + 2, { media, isMore: true })
  const isThere = !about.isNew && !isNamed && isJudged(start, at, senses)
  return thingUntil(
    reading,
    at + 1,
    withSome({ ...thing, media, ...(isThere && { isThe: true }) }, sense),
  )
}

/**
 * "A video for our Sunday post", "a picture. It's for a poster", but not "for the lamp a picture"
 */
function isPurpose({ about: { senses, isNew }, start, at, thing }: Reading, sense: Sense) {
  if (thing.count !== undefined || sense.means.media === 'video') return false
  // "Our last flyer had it wrong"
  if (!isNew && thing.isThe && /^(?:flyer|poster|leaflet)s?$/.test(sense.plain)) return true
  const before = senses.slice(Math.max(0, start - (thing.isArticle ? 1 : 3)), at)
  const whose = before.slice(before.findLastIndex((each) => isWord(each, 'for')))
  const isFor =
    isWord(whose[0], 'for') && whose.every((each) => each.is !== 'product' && !isPause(each))
  // "Can I use it for printed flyers?", but not "swap one for a picture"
  const isPrinted = !isNew && !/^(?:picture|photo|image)s?$/.test(sense.plain)
  const earlier = senses.slice(0, start)
  // "Swap two videos for pictures"
  const isSwap = earlier.some((each) => means(each, 'change'))
  return isFor && !isSwap && (isPrinted || earlier.some((each) => means(each, 'media')))
}

/** "Picture is super, video too dark" is about existing results. */
function isJudged(start: number, at: number, senses: readonly Sense[]) {
  // "Picture: no price. Video: slower"
  const isColon = senses[at + 1]?.plain === ':'
  const next = senses[isColon ? at + 2 : at + 1]
  return (
    isKept(senses[start - 1]) ||
    (isColon && (isKept(next) || means(next, 'refuse'))) ||
    means(next, 'is', 'praise', 'bit') ||
    isWord(next, 'yes', 'needs') ||
    (next?.plain.endsWith('er') === true && lookOf(next) !== undefined) ||
    (means(next, 'turn') && !isPause(senses[at + 2]))
  )
}
