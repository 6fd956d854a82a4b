import { omit } from '../../orders/order.ts'
import { type Group, isSilent, isSome, isThere, productsIn, toldIn } from '../groups/group.ts'
import type { Present } from './new-rows.ts'
import { PLAN_RULES, type Planning } from './plan-rules.ts'
import type { Row } from './row.ts'
import { rowsMeant } from './rows-meant.ts'

export const isRefused = ({ signs }: Group) => signs.has('refuse') || signs.has('instead of')

/** All but what is refused or replaced: "the mug" in "replace the mug with the vase" */
export const wantedOf = (groups: readonly Group[]) =>
  groups.filter((group) => !isRefused(group) && !(groups.length > 1 && isChanged(group)))

/** "Swap one for a picture" */
const isChanged = (group: Group) =>
  group.signs.has('change') && (isThere(group) || group.things.every(isSome))

/** Each thing, or each run of products, that something is said of: "the lamp darker, the mug square" */
const apart = (groups: readonly Group[]) =>
  groups.flatMap((group) => {
    if (group.things.length === 0 && group.runs.length > 0)
      return group.runs.map((run) => ({ ...group, runs: [run] }))
    // "A video and a picture instead" take the place of all together.
    return group.things.length < 2 || group.runs.length > 0 || group.signs.has('instead')
      ? group
      : group.things.map((thing) => ({ ...group, things: [thing] }))
  })

/** What is planned after words that change a plan. Nobody loses what was not spoken of. */
export function changedPlan(all: readonly Group[], before: readonly Row[], present: Present) {
  const groups = apart(all)
  const isSwap = groups.some(({ signs }) => signs.has('instead of') || signs.has('change'))
  const wanted = wantedOf(groups)
  const { gone, lost } = refusedOf(groups, wanted, before)
  // "One square, one tall, the rest is good"
  const changing = wanted.filter(
    (group) => !(group.signs.has('fine') && isThere(group) && toldIn(group).every(isSilent)),
  )
  const plan: Planning = { rows: [...before], gone, kept: new Set(), isSwap, present }
  let isMore = false
  const priced = new Set<Row>()
  for (const [at, group] of changing.entries()) {
    for (const rule of PLAN_RULES) {
      const step = rule(group, plan, at === 0)
      if (!step) continue
      isMore ||= step.isMore ?? false
      if (step.old === plan.gone) plan.gone = []
      plan.rows = withNext(plan.rows, step.old, step.next)
      if (toldIn(group).some(({ offer }) => offer.isPriceShown))
        for (const row of step.next) priced.add(row)
      // "Only the mug. The rest is great."
      const isPassed = isOnly(wanted) && !group.signs.has('only') && isThere(group)
      if (!isPassed || !isSilent(group)) for (const row of step.next) plan.kept.add(row)
      break
    }
  }
  const rows = plan.rows.filter((row) => !plan.gone.includes(row))
  const left = rows.filter((row) => plan.kept.has(row))
  // "Only add a picture" drops nothing.
  const isAlone = !isMore && !isSwap && isOnly(wanted) && left.length > 0
  return {
    rows: withPriceOn(priced, isAlone ? left : rows, present),
    isSaid: groups.length > lost.length,
    isMore,
    lost,
  }
}

/** "The price on the first one" leaves the other pictures as they are. Films end with it anyway. */
const withPriceOn = (priced: ReadonlySet<Row>, rows: readonly Row[], present: Present): Row[] =>
  rows.map((row) => {
    if (priced.has(row)) return { ...row, own: omit(row.own, ['price']) }
    const isBare = priced.size > 0 && !present.isPriceShown && row.media === 'image'
    return isBare ? { ...row, said: { price: '', ...row.said } } : row
  })

/** "Only the picture", but not "only 10 seconds" */
const isOnly = (groups: readonly Group[]) =>
  groups.some((group) => group.signs.has('only') && isSilent(group) && group.runs.every(isSilent))

/** Puts something in the place of what was there, or behind all. */
function withNext(rows: readonly Row[], old: readonly Row[], next: readonly Row[]) {
  const at = old[0] ? rows.indexOf(old[0]) : -1
  if (at < 0) return [...rows, ...next]
  return rows.flatMap((row, place) => (place === at ? next : old.includes(row) ? [] : row))
}

/** What was refused or replaced, and what was refused though it is not there. */
function refusedOf(groups: readonly Group[], wanted: readonly Group[], rows: readonly Row[]) {
  const lost: Group[] = []
  const gone = groups
    .filter((each, at) => !wanted.includes(each) && !isCorrected(each, groups[at - 1]))
    .flatMap((group) => {
      const meant = replacedRows(group, wanted, rows)
      const isAll = meant.length === rows.length && wanted.length === 0
      if (meant.length > 0 && !isAll) return meant
      lost.push(group)
      return []
    })
  return { gone, lost }
}

/** "The second one should be for the soap, not the mug" takes no other mug away. */
const isCorrected = ({ signs, things }: Group, last?: Group) =>
  signs.has('except') &&
  things.length === 0 &&
  last?.things[0] !== undefined &&
  isThere(last) &&
  last.runs.length > 0

/** "A picture of the mug instead of the video" leaves the video of the lamp. */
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
