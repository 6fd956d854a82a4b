import { omit } from '../../orders/order.ts'
import {
  type Group,
  isAtPlace,
  isSilent,
  isIndefinite,
  meansExisting,
  mediaOf,
  productsIn,
  saysNothing,
  toldIn,
} from '../groups/group.ts'
import type { PresentState } from './new-rows.ts'
import { PLAN_RULES, type Planning } from './plan-rules.ts'
import type { Row } from './row.ts'
import { rowsMeant } from './rows-meant.ts'

export const isRefused = ({ signs }: Group) => signs.has('refuse') || signs.has('instead of')

/**
 * Everything except what is refused or replaced, such as "the mug" in "replace the mug with the
 * vase"
 */
export const wantedOf = (groups: readonly Group[]) =>
  groups.filter((group) => !isRefused(group) && !(groups.length > 1 && isChanged(group)))

/** "Swap one for a picture", "change one video to a picture" */
const isChanged = (group: Group) =>
  group.signs.has('change') &&
  (meansExisting(group) || group.things.every(isIndefinite)) &&
  // "Change the second to square"
  saysNothing(group)

/**
 * Splits off each thing, or each run of products, that has its own wishes: "the lamp darker, the
 * mug square"
 */
const apart = (groups: readonly Group[]) =>
  groups.flatMap((group) => {
    if (group.things.length === 0 && group.runs.length > 0)
      return group.runs.map((run) => ({ ...group, runs: [run] }))
    // "A square and a wide video of the mug"
    const isOneKind = group.runs.length > 0 && new Set(group.things.map(mediaOf)).size === 1
    // "A video and a picture instead" replaces everything together.
    return group.things.length < 2 || isOneKind || group.signs.has('instead')
      ? group
      : group.things.map((thing) => ({ ...group, things: [thing] }))
  })

/** "Swap the first and the last" only changes their order. */
function withSwapped(groups: readonly Group[], rows: readonly Row[]) {
  const isSwap =
    groups[0]?.signs.has('change') &&
    groups.every((group) => isAtPlace(group) && group.runs.length === 0 && saysNothing(group))
  const [one, other, another] = isSwap ? groups.flatMap((group) => rowsMeant(group, rows)) : []
  if (!one || !other || another) return undefined
  return rows.map((row) => (row === one ? other : row === other ? one : row))
}

/**
 * Returns the plan after a request that changes it. Results that the request does not mention stay.
 */
export function changedPlan(all: readonly Group[], before: readonly Row[], present: PresentState) {
  const swapped = withSwapped(all, before)
  if (swapped) return { rows: swapped, isSaid: true }
  const groups = apart(all)
  const isSwap = groups.some(({ signs }) => signs.has('instead of') || signs.has('change'))
  const wanted = wantedOf(groups)
  const { gone, lost } = refusedOf(groups, wanted, before)
  // "One square, one tall, the rest is good" keeps the rest, but "two are fine" alone sets the
  // number of results.
  const isCount = wanted.length === 1 && wanted[0]?.things[0]?.isBare === true
  const changing = wanted.filter(
    (group) => isCount || !(group.signs.has('fine') && meansExisting(group) && saysNothing(group)),
  )
  const plan: Planning = { rows: [...before], gone, kept: new Set(), isSwap, present }
  let isMore = false
  let isAdding = true
  const priced = new Set<Row>()
  for (const group of changing) {
    for (const rule of PLAN_RULES) {
      const step = rule(group, plan, isAdding)
      if (!step) continue
      isAdding = step.isMore ?? false
      isMore ||= isAdding
      if (step.old === plan.gone) plan.gone = []
      plan.rows = withNext(plan.rows, step.old, step.next)
      if (toldIn(group).some(({ offer }) => offer.isPriceShown))
        for (const row of step.next) priced.add(row)
      // "Only the mug. The rest is great."
      const isListed = group.signs.has('only') || group.signs.has('and')
      const isPassed = isOnly(wanted) && !isListed && meansExisting(group)
      if (!isPassed || !isSilent(group)) for (const row of step.next) plan.kept.add(row)
      break
    }
  }
  const rows = plan.rows.filter((row) => !plan.gone.includes(row))
  const left = rows.filter((row) => plan.kept.has(row))
  // "Only add a picture" removes nothing.
  const isAlone = !isMore && !isSwap && isOnly(wanted) && left.length > 0
  return {
    rows: withPriceOn(priced, isAlone ? left : rows, present),
    isSaid: groups.length > lost.length,
    isMore,
    lost,
  }
}

/**
 * "The price on the first one" leaves the other pictures as they are. Films end with the price
 * anyway.
 */
const withPriceOn = (
  priced: ReadonlySet<Row>,
  rows: readonly Row[],
  present: PresentState,
): Row[] =>
  rows.map((row) => {
    if (priced.has(row)) return { ...row, own: omit(row.own, ['price']) }
    const isBare = priced.size > 0 && !present.isPriceShown && row.media === 'image'
    return isBare ? { ...row, said: { price: '', ...row.said } } : row
  })

/** "Only the picture", but not "only 10 seconds" */
const isOnly = (groups: readonly Group[]) =>
  groups.some(
    (group) =>
      group.signs.has('only') &&
      isSilent(group) &&
      group.runs.every(isSilent) &&
      // "Only one of the pictures" says nothing about the videos.
      !group.things.some(({ isAmong }) => isAmong),
  )

/** Puts each new row in the place of an old one, and any further new rows after them. */
function withNext(rows: readonly Row[], old: readonly Row[], next: readonly Row[]) {
  if (old.length === 0) return [...rows, ...next]
  const last = old.length - 1
  return rows.flatMap((row) => {
    const at = old.indexOf(row)
    return at < 0 ? row : next.slice(at, at < last ? at + 1 : undefined)
  })
}

/** Returns the rows that were refused or replaced, and the refused things that do not exist. */
function refusedOf(groups: readonly Group[], wanted: readonly Group[], rows: readonly Row[]) {
  const lost: Group[] = []
  const gone = groups
    .filter(
      (each, at) =>
        !wanted.includes(each) && !isSpared(each, wanted) && !isCorrected(each, groups[at - 1]),
    )
    .flatMap((group) => {
      const meant = replacedRows(group, wanted, rows)
      const isAll = meant.length === rows.length && wanted.length === 0
      if (meant.length > 0 && !isAll) return meant
      lost.push(group)
      return []
    })
  return { gone, lost }
}

/** "Not the first one, but the others brighter" leaves the first one as it is. */
const isSpared = ({ signs }: Group, wanted: readonly Group[]) =>
  signs.has('except') && wanted.some((group) => group.things[0]?.isOther && !saysNothing(group))

/**
 * "The second one should be for the soap, not the mug" does not remove other results of the mug.
 */
const isCorrected = ({ signs, things }: Group, last?: Group) =>
  signs.has('except') &&
  things.length === 0 &&
  last?.things[0] !== undefined &&
  meansExisting(last) &&
  last.runs.length > 0

/** "A picture of the mug instead of the video" keeps the video of the lamp. */
function replacedRows(group: Group, wanted: readonly Group[], rows: readonly Row[]) {
  const all = rowsMeant(group, rows)
  if (!group.signs.has('instead of')) return all
  // "The lamp in the second one instead of the mug"
  const place = wanted.find(({ things: [thing] }) => thing?.nth !== undefined)
  if (place) return rowsMeant({ ...place, runs: [] }, all)
  if (group.runs.length > 0) return all
  const named = wanted.flatMap(productsIn)
  const alike = all.filter(({ product }) => named.includes(product))
  return alike.length > 0 ? alike : all
}
