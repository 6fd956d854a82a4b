import type { Earlier } from '../../orders/job.ts'
import type { Before } from '../../orders/order.ts'
import {
  type Group,
  isAtPlace,
  meansExisting,
  mediaOf,
  productsIn,
  saysNothing,
  type Spoken,
  tell,
  toldIn,
} from '../groups/group.ts'
import { withUnnamed } from '../groups/unnamed.ts'
import { newRows, type PresentState } from './new-rows.ts'
import { nextRound } from './next-round.ts'
import { changedPlan, isRefused, wantedOf } from './plan-change.ts'
import { type Row, rowsOf } from './row.ts'
import { rowsMeant, withNamed } from './rows-meant.ts'
import { wishesOf } from './wishes-of.ts'

export interface Changed {
  rows: Row[]
  isSaid: boolean
  isMore?: boolean
  namesMedia: boolean
  /** Whether only some of the results are made again */
  isApart?: boolean
  /** Whether some results are exempt from the wishes */
  isSpared?: boolean
  /** Refused things that do not exist */
  lost?: readonly Group[]
}

const namesMedia = (groups: readonly Group[]) =>
  groups.some(
    (group) => !isRefused(group) && group.things.some(({ media, isThe }) => media && !isThe),
  )

/** Returns what to make after a request: something new, a changed plan, or another round. */
export function changedRows(
  spoken: Spoken,
  { jobs, isOpen, isPriceShown }: Earlier,
  before: Before,
): Changed {
  const rows = rowsOf(jobs)
  const groups = withUnnamed(spoken.groups)
  const [media = 'video', another] = new Set(rows.map((row) => row.media))
  const products = rows.length > 0 ? [...new Set(rows.map(({ product }) => product))] : [null]
  const present: PresentState = {
    media: another ? 'video' : media,
    one: spoken.media,
    products,
    before,
    isPriceShown,
  }
  if (rows.length === 0) return ordered(spoken, groups, present)
  const spared = withSpared(spoken, groups, rows, before)
  if (spared) {
    const left = isOpen ? spared : spared.filter(({ said }) => said)
    // Unless some results are exempt, the wishes apply to all of them.
    const isApart = spared.some(({ said }) => !said)
    return { rows: left, isSaid: true, isApart, isSpared: true, namesMedia: false }
  }
  const there = withNamed(groups, rows)
  const change = isOpen
    ? changedPlan(groups, there, present)
    : nextRound(spoken, groups, there, present)
  return { namesMedia: namesMedia(groups), ...change }
}

/**
 * Returns what the first request of a chat orders. Later sentences may add details: "The video
 * should be square"
 */
function ordered({ mentioned }: Spoken, groups: readonly Group[], present: PresentState): Changed {
  // "We ran out of ferns, so no fern please, but a picture"
  const refused = groups.filter((group) => isRefused(group) && group.things.length === 0)
  const gone = refused.flatMap(productsIn)
  const all = wantedOf(groups)
    .filter(
      (group) =>
        group.things.length > 0 || !productsIn(group).every((each) => each && gone.includes(each)),
    )
    .map((group, at, those) => (isGiven(group, those[at + 1]) ? { ...group, things: [] } : group))
  const isLoose = (group: Group) =>
    isAtPlace(group) && group.runs.length === 0 && !group.things[0]?.media
  const isOfOrdered = (group: Group, at: number) => {
    const ordered = all.slice(0, at).filter((each) => !meansExisting(each))
    const kinds = ordered.flatMap(({ things }) => things.map(mediaOf))
    // "A picture and a video, the picture for Instagram, the video wide"
    const isNamed = group.things.every((thing) => thing.media && kinds.includes(mediaOf(thing)))
    const isTold = group.things.length === 1 && !saysNothing(group)
    return (
      meansExisting(group) && group.things.length > 0 && ordered.length > 0 && (isNamed || isTold)
    )
  }
  const later = all.filter(isOfOrdered)
  const wanted = withKindOfAd(all.filter((group) => !isLoose(group) && !later.includes(group)))
  // "One more" orders nothing if nothing exists yet.
  const isSaid = wanted.some(
    ({ things, runs }) =>
      runs.length > 0 || things.some(({ media = present.one, count = 1 }) => media || count > 1),
  )
  const first = isSaid ? newRows(wanted, present, mentioned) : []
  const rows = later.length > 0 ? changedPlan(later, first, present).rows : first
  // "Delete my last video" orders nothing.
  const lost = rows.length > 0 ? [] : groups.filter(isRefused)
  return { rows, isSaid: wanted.length > 0, namesMedia: namesMedia(wanted), lost }
}

/** In "an ad for the mug. A picture, please", the second sentence gives the kind of ad. */
function withKindOfAd(groups: readonly Group[]): readonly Group[] {
  const [ad, kind, another] = groups
  const [[head], [thing]] = [ad?.things ?? [], kind?.things ?? []]
  const isOne = ad?.things.length === 1 && kind?.things.length === 1 && !another
  const isKind = thing?.media === 'video' || thing?.media === 'image'
  const isBare = kind?.runs.length === 0 && !kind.signs.has('and') && !kind.signs.has('also')
  if (!isOne || !head || head.media !== 'ad' || !isKind || !isBare) return groups
  if (kind.sentence === ad.sentence || thing.isMore) return groups
  const { count = thing.count } = head
  const all = { ...ad, things: [{ ...head, media: thing.media, ...(count && { count }) }] }
  for (const told of toldIn(kind)) tell(all, told)
  return [all]
}

/**
 * "New photo of the mug, can you make a video?" refers to an attached photo and does not order one.
 */
const isGiven = ({ things: [photo], sentence }: Group, next?: Group) =>
  photo?.media === 'image' &&
  !photo.isArticle &&
  photo.count === undefined &&
  next?.sentence === sentence &&
  next.signs.has('make') &&
  !next.signs.has('also') &&
  !next.signs.has('and')

/**
 * "Everything brighter except the lamp" leaves the lamp as it is, and "everything except the lamp"
 * drops it.
 */
function withSpared(
  spoken: Spoken,
  groups: readonly Group[],
  rows: readonly Row[],
  before: Before,
) {
  const said = wishesOf([spoken, ...groups.flatMap(toldIn)], before)
  const left = groups.flatMap((group) => rowsMeant(group, rows))
  const isSpared = groups.length > 0 && groups.every(({ signs }) => signs.has('except'))
  return isSpared && Object.keys(said).length > 0
    ? rows.map((row) => (left.includes(row) ? row : { ...row, said }))
    : undefined
}
