import { isSign, type Thing } from '../pieces.ts'
import {
  type Group,
  isChosen,
  isSilent,
  meansExisting,
  nothingTold,
  tell,
  narrowProduct,
  type Told,
} from './group.ts'
import {
  beginGroup,
  groupHere,
  has,
  type Hearing,
  lastGroup,
  setSigns,
  settle,
  signBefore,
} from './hearing.ts'
import {
  behind,
  isPart,
  isSameAgain,
  joins,
  keysBehind,
  productBehind,
  turnsAll,
  turnsInto,
} from './joining.ts'

type Heard = Thing & Told

/**
 * The group whose last thing is only described further. Undefined if the words order another thing.
 */
function toldOfHead(thing: Heard, at: number, hearing: Hearing): Told | undefined {
  const group = groupHere(hearing)
  const head = group?.things.at(-1)
  if (!group || !head) return undefined
  // "A 10 second cut of the mug video"
  if (head.isVersions && has(hearing, 'of') && thing.media) {
    for (const each of group.things) each.media = thing.media
    if (thing.slugs.length > 0) group.runs.push({ ...nothingTold(), names: [thing.slugs] })
    return group
  }
  // "With three openings", "a carousel of three pictures"
  const isInside =
    (has(hearing, 'with', 'in') || signBefore(hearing, at) === 'of') &&
    // "A video with our logo and a picture"
    !has(hearing, 'and') &&
    !thing.isThe &&
    !group.signs.has('change')
  if (isInside && (thing.isVersions || thing.media)) {
    if (thing.isVersions || thing.media === head.media) head.count = thing.count ?? head.count
    return group
  }
  if (thing.isThe && narrowProduct(thing.slugs, group)) return group
  // "A video of the mug, two versions"
  const isCounted = thing.isVersions && thing.count !== undefined && head.count === undefined
  if (isCounted && signBefore(hearing, at) === 'pause') {
    head.count = thing.count
    return group
  }
  // "An Instagram post, a picture of the mug", "one more video, one for the lamp"
  const hasProduct = productBehind(hearing.pieces, at)
  const isAlone =
    thing.isArticle === true && behind(hearing.pieces, at).every(({ is }) => is !== 'thing')
  // "A second picture, same thing but square"
  const isAlike = thing.isSame && !thing.media && !hasProduct
  const isApposed =
    signBefore(hearing, at) === 'pause' &&
    (isAlike || isSameAgain(thing, group, hasProduct, isAlone))
  if (!isApposed) return undefined
  head.media = thing.media ?? head.media
  return group
}

/**
 * Replaces the last group, as in "Two videos of the mug, actually three". Whatever is not corrected
 * stays as it was.
 */
function correctedGroup(thing: Heard, hasProduct: boolean, at: number, hearing: Hearing) {
  const old = hearing.spoken.groups.pop()
  const group = beginGroup(hearing, at)
  const [head, another] = old?.things ?? []
  if (old && !hasProduct) group.runs = old.runs
  if (old && head && !another && !thing.media) {
    thing.media = head.media
    tell(thing, head)
    tell(group, old)
  }
  return group
}

/** The group that a thing belongs to: one of several, one of a list, or a new one. */
function groupFor(thing: Heard, at: number, hearing: Hearing): Group {
  const { pieces, spoken } = hearing
  const group = lastGroup(hearing)
  const hasProduct = thing.slugs.length > 0 || productBehind(pieces, at)
  // "The first one square. Actually, the second one is perfect" corrects nothing.
  const isCorrected = has(hearing, 'correct') && !isSign(pieces[at + 1], 'fine')
  if (isCorrected && group) return correctedGroup(thing, hasProduct, at, hearing)
  const behind = {
    hasProduct,
    keys: keysBehind(pieces, at),
    isListed: has(hearing, 'and'),
  }
  // "Swap two of them for a picture"
  const isSwapped = group?.signs.has('change') && has(hearing, 'of', 'with', 'into')
  // "No photos from me. Two pictures of the mug"
  const isAnew = group?.signs.has('refuse') && group.sentence !== hearing.sentence
  const isApart =
    isSwapped ||
    isAnew ||
    group?.signs.has('instead of') ||
    has(hearing, 'also', 'refuse', 'instead of')
  if (group && !isApart && isPart(thing, group, behind)) return beginGroup(hearing, at, group.parts)
  // "We love the mug. A video, and a picture of the lamp"
  const isNew = spoken.mentioned.length > 0 && pieces[at - 2]?.is === 'sign'
  return group && !isNew && joins(thing, group, at, hearing) ? group : beginGroup(hearing, at)
}

/** "The mug is too dark in the second one" is about the second one, whatever it shows. */
function shownIn(thing: Heard, at: number, hearing: Hearing) {
  const group = groupHere(hearing)
  const isLook = group?.runs.some((run) => !isSilent({ ...run, offer: {} }))
  if (!isLook || group?.things.length !== 0 || !isChosen(thing)) return undefined
  if (signBefore(hearing, at) !== 'in') return undefined
  for (const run of group.runs.splice(0)) tell(group, run)
  return group
}

/** "A picture and a video of the mug. Pic square, video wide" describes what was ordered before. */
function isOrdered(thing: Thing, at: number, hearing: Hearing) {
  const { media, count, isArticle, isMore, isSame, slugs } = thing
  const { pieces, spoken } = hearing
  const last = lastGroup(hearing)
  // "A video for Facebook and video for Instagram" are two.
  const isListed = has(hearing, 'and') && last !== undefined && !meansExisting(last)
  if (!media || count || isArticle || isMore || isSame) return false
  if (isListed || has(hearing, 'also')) return false
  const isNamed = slugs.length > 0 || productBehind(pieces, at)
  return spoken.groups.some(({ things, runs }) => {
    const isNamedAgain = runs.some(({ names }) => names.flat().some((slug) => slugs.includes(slug)))
    // "A picture and a video. Pic of the mug, video of the lamp" and "a video of the mug. Mug video
    // square", but not "a video of the mug. Video of the lamp"
    if (isNamed && !isNamedAgain && runs.length > 0) return false
    return things.some(
      (each) =>
        // "A video of the mug and one of the lamp. Lamp video square"
        (each.media === media || (isNamedAgain && !each.media)) &&
        // "Two videos: mug video and lamp video"
        (isNamedAgain || slugs.length === 0 || (each.count ?? 1) === 1) &&
        (each.count ?? each.isArticle),
    )
  })
}

export function hearThing(heard: Thing, at: number, hearing: Hearing): Told {
  const thing: Heard = { ...heard, ...nothingTold() }
  if (isOrdered(thing, at, hearing)) thing.isThe = true
  const last = lastGroup(hearing)
  // "Change a video to a picture" does not change the other videos.
  if (signBefore(hearing, at) === 'change' && !isChosen(thing)) {
    if (thing.isArticle) thing.count ??= 1
    thing.isAmong = thing.count !== undefined
  }
  // "Music only on the first" and "the price on the picture, not on the video" do not drop a
  // result.
  if (thing.isThe && signBefore(hearing, at) === 'in')
    setSigns(
      hearing,
      [...hearing.signs].filter((sign) => !/^(?:refuse|except|only)$/.test(sign)),
    )
  const told = toldOfHead(thing, at, hearing)
  if (told) {
    hearing.near = told
    setSigns(hearing)
    return told
  }
  if (last && turnsInto(thing, last, hearing, at)) {
    last.turned = last.things
    last.things = [thing]
    last.signs.add('becomes')
    hearing.near = thing
    setSigns(hearing)
    return thing
  }
  const group = shownIn(thing, at, hearing) ?? groupFor(thing, at, hearing)
  if (turnsAll(hearing, at) && thing.media && (!thing.isArticle || has(hearing, 'change'))) {
    group.turned = []
    group.signs.add('becomes')
  }
  // "Leave out the lamp video and the mug video", "I don't like the first and the third"
  if (last?.signs.has('refuse') && has(hearing, 'and') && !has(hearing, 'make') && thing.isThe)
    for (const sign of ['refuse', 'dislike'] as const)
      if (last.signs.has(sign)) group.signs.add(sign)
  // "The mug as a picture" turns the mug's video into a picture.
  if (group.things.length === 0 && group.runs.length > 0) group.signs.add('becomes')
  // "The mug and the lamp in one video"
  const isTogether = has(hearing, 'in') && thing.count === 1 && thing.media !== undefined
  if (isTogether && group.runs.some(({ names }) => names.length > 1)) group.signs.add('all')
  // "Two versions of a video and a picture"
  thing.count ??= group.things.find(({ isVersions }) => isVersions)?.count
  group.things.push(thing)
  if (heard.slugs.length > 0) group.runs.push({ ...nothingTold(), names: [heard.slugs] })
  hearing.near = group
  hearing.nearOffer = group
  if (isChosen(thing)) settle(hearing, group)
  setSigns(hearing)
  return thing
}
