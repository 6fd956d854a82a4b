import { COUNT_MAX } from '../../orders/job.ts'
import { endOf } from '../phrases/clauses.ts'
import { lookOf } from '../phrases/read-look.ts'
import { isPause, isWord, means } from '../senses.ts'
import { type Step, markPossibleEnd, thingUntil } from './reading.ts'
import { endsCount, isBareBefore, isBehindOf, isCount, isNumberLabel } from './thing-words.ts'

export const readCount: Step = (reading, sense, next) => {
  const { about, start, at, thing, beside } = reading
  const behind = about.senses.slice(at + 1, at + 3)
  if (means(sense, 'amount') && thing.count === undefined) {
    thing.count = Number(sense.means.amount)
    return 'on'
  }
  // "Mug x2, lamp x 1"
  const times = sense.plain === 'x' ? next : sense
  if (thing.slugs.length > 0 && /^[x×]/.test(sense.plain) && times?.is === 'number') {
    return markPossibleEnd(reading, { count: Number(times.value), isThe: false })
  }
  if (sense.is !== 'number' || means(sense, 'nth')) return undefined
  // "Three is too much for one shop. Two", "five is a bit much"
  const isMuch = means(next, 'is') && isWord(about.senses[at + 3], 'much')
  if ((means(next, 'tooMany') || isMuch) && at === start) {
    const isOfWhom = isMuch || isWord(about.senses[at + 2], 'for')
    return { to: isOfWhom ? endOf(at + 2, about.senses, isPause) : at + 2, says: [{ is: 'talk' }] }
  }
  // "A 3 piece sofa", but not "a 3 picture carousel"
  const isPiece = thing.isArticle && at === start + 1 && !means(next, 'media')
  if (isPiece && sense.value !== '1' && !lookOf(sense)) {
    beside.push({ is: 'unknown', from: at, to: at + 1 })
    return 'on'
  }
  // In "the mug 2x" the count follows the name.
  if (thing.slugs.length > 0 && sense.plain !== 'one') return 'end'
  if (thing.count !== undefined || !isCount(sense, behind)) return undefined
  // In "the square one" the "one" is a noun, and in "one square" it is a number.
  const isNoun =
    thing.isThe ||
    thing.isArticle ||
    thing.slugs.length > 0 ||
    thing.isMore ||
    thing.nth !== undefined
  // "A picture of the lamp one of the mug" and "two pics lamp one vid mug" lack a comma.
  const isNext = isBehindOf(start, about.senses) || means(next, 'media')
  // "A film about our lamp, the Dusk one"
  const isCalled = isPause(next) && (thing.isThe || means(about.senses[start - 1], 'the'))
  if (about.isNew && thing.slugs.length > 0 && (isNext || isCalled)) return 'none'
  if (isNoun && sense.plain === 'one') {
    // "Here is a better one" comes with a photo, but not "the second one" in "out of the second one".
    const isGiven = means(about.senses[start - 1], 'given')
    // "A video of the mug, £12 for a big one" does not order a second video.
    const isPriced =
      about.isNew &&
      isWord(about.senses[start - 1], 'for') &&
      about.senses[start - 2]?.is === 'money'
    return (isGiven || isPriced) && thing.nth === undefined
      ? { to: at + 1, says: [{ is: 'talk' }] }
      : thingUntil(reading, at + 1)
  }
  thing.count = Number(sense.value)
  // "A picture of the mug, and one for a reel"
  if (/^for .*\b(?:reels?|tiktok)$/.test(next?.plain ?? '')) thing.media = 'video'
  if (next?.plain === 'x') reading.at += 1
  const after = about.senses.slice(reading.at + 1, reading.at + 3)
  // "Make one a picture"
  const isTurned = means(about.senses[start - 1], 'make', 'change') && means(after[0], 'a')
  const isEnd = endsCount(after[0]) || means(after[1], 'seconds') || isTurned
  // "A photo of one on a shelf"
  if (sense.plain === 'one' && isWord(about.senses[start - 1], 'of')) return 'none'
  // "Good one. Now the lamp"
  const isRemark = means(about.senses[start - 1], 'praise') && isPause(about.senses[start - 2])
  if (!about.isNew && isRemark && isPause(after[0])) return { to: at + 1, says: [{ is: 'talk' }] }
  const isAlone =
    beside.length === 0 &&
    isEnd &&
    thing.count <= COUNT_MAX &&
    !isNumberLabel(about.senses[start - 1])
  return isAlone ? markPossibleEnd(reading, { isBare: isBareBefore(after) }) : 'on'
}
