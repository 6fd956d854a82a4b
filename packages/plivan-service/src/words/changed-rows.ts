import type { Earlier } from '../orders/job.ts'
import type { Before } from '../orders/order.ts'
import type { Group, Spoken } from './groups/group.ts'
import { withListed } from './listed.ts'
import { withLoneCounts } from './lone-counts.ts'
import { newRows, type Present } from './new-rows.ts'
import { nextRound } from './next-round.ts'
import { changedPlan, isRefused } from './plan-change.ts'
import { type Row, rowsOf } from './rows.ts'
import { withSpared } from './spared.ts'
import { tellsOfOrdered, withoutGiven } from './told-of-ordered.ts'
import { withVersions } from './versions.ts'

export interface Changed {
  rows: Row[]
  isSaid: boolean
  isMore?: boolean
  namesMedia: boolean
  /** Only some of what was made is made again. */
  isApart?: boolean
  /** What was said is not said of all. */
  isSpared?: boolean
  /** What was refused, but is not there. */
  lost?: readonly Group[]
}

const namesMedia = (groups: readonly Group[]) =>
  groups.some(({ things }) => things.some(({ media, isThe }) => media && !isThe))

/** What shall be made after some words: anew, by a plan that they change, or after a finished round. */
export function changedRows(spoken: Spoken, { jobs, isOpen }: Earlier, before: Before): Changed {
  const rows = rowsOf(jobs)
  const groups = withListed(withLoneCounts(spoken.groups))
  const [media = 'video', another] = new Set(rows.map((row) => row.media))
  const present: Present = {
    media: another ? 'video' : media,
    products: [...new Set(rows.map(({ product }) => product))],
    before,
  }
  if (rows.length === 0) {
    const isSwap = groups.some(({ signs }) => signs.has('becomes'))
    const isPlace = ({ things: [thing], runs }: Group) =>
      runs.length === 0 && (thing?.nth !== undefined || thing?.isOther) && !thing.media
    const all = withoutGiven(withVersions(groups))
    const later = all.filter((group) => tellsOfOrdered(group, all))
    const wanted = all.filter(
      (group) =>
        !isRefused(group) &&
        !isPlace(group) &&
        !(isSwap && group.signs.has('change')) &&
        !later.includes(group),
    )
    // "One more" of nothing is nothing yet.
    const isNothing = wanted.every(
      ({ things, runs }) =>
        runs.length === 0 && things.every(({ media, count = 1 }) => !media && count === 1),
    )
    const rowsWanted = isNothing
      ? []
      : newRows(wanted, { ...present, products: [null] }, spoken.mentioned)
    const ordered = later.length > 0 ? changedPlan(later, rowsWanted, present).rows : rowsWanted
    // "Delete my last video" orders nothing.
    const lost = ordered.length > 0 ? [] : groups.filter(isRefused)
    return { rows: ordered, isSaid: wanted.length > 0, namesMedia: namesMedia(wanted), lost }
  }
  const spared = withSpared(spoken, groups, rows, before)
  if (spared) {
    const left = isOpen ? spared : spared.filter(({ said }) => said)
    return { rows: left, isSaid: true, isApart: true, isSpared: true, namesMedia: false }
  }
  const change = isOpen
    ? changedPlan(groups, rows, present)
    : nextRound(spoken, groups, rows, present)
  return { namesMedia: namesMedia(groups.filter((group) => !isRefused(group))), ...change }
}
