import { type Group, isSilent, type Spoken } from './groups/group.ts'
import { newRows, type Present, wishesOf } from './new-rows.ts'
import { isRefused } from './plan-change.ts'
import { isThere, rowsMeant } from './rows-meant.ts'
import type { Row } from './rows.ts'

/** "The second one" is made again, and nothing of it is said of the others. */
const isNth = ({ things: [thing] }: Group) => thing?.nth !== undefined || thing?.isOther === true

/** What shall be made after a finished round: something new, or some of it once more. */
export function nextRound(
  spoken: Spoken,
  groups: readonly Group[],
  before: readonly Row[],
  present: Present,
) {
  // Of a single one nothing can be said apart.
  const isPlace = (group: Group) => isNth(group) && before.length > 1
  const wanted = groups.filter((group) => !isRefused(group))
  const named = wanted.filter((group) => !isThere(group) || group.runs.length > 0 || isPlace(group))
  // "The first one is great. The second one slower"
  const isPraised = (group: Group) =>
    group.signs.has('fine') ||
    ((isPlace(group) || (isThere(group) && rowsMeant(group, before).length > 0)) &&
      !group.signs.has('also') &&
      [group, ...group.things, ...group.runs].every(isSilent))
  const praised = named.filter(isPraised)
  const isAgain = praised.length === named.length
  const ordered = named.filter((group) =>
    isAgain ? !group.signs.has('fine') : !praised.includes(group),
  )
  if (ordered.length === 0) {
    // "In square too" wants another one, and "brighter too" does not.
    const isOther = spoken.isAlso === true && spoken.wishes.shape !== undefined
    const said = wanted.reduce((all, group) => ({ ...all, ...wishesOf(group, present.before) }), {})
    return {
      rows: before.map((row) => ({ ...row, said })),
      isSaid: isOther,
      ...(isOther && { isMore: true }),
    }
  }
  const isMore = ordered.some(
    (group) =>
      isPlace(group) ||
      group.signs.has('also') ||
      group.things.some((thing) => thing.isMore || (!thing.media && !thing.isThe)),
  )
  // "The lamp is perfect, the other one too dark"
  const used = new Set(isAgain ? [] : praised.flatMap((group) => rowsMeant(group, before)))
  const rows = ordered.flatMap((group, at) => {
    const isOther = group.things[0]?.isOther === true
    const meant = rowsMeant(group, isOther ? before.filter((row) => !used.has(row)) : before)
    for (const row of meant) if (isPlace(group)) used.add(row)
    const said = [...group.things, group, ...group.runs].reduce(
      (all, told) => ({ ...all, ...wishesOf(told, present.before) }),
      {},
    )
    if (isThere(group) && !group.signs.has('also') && meant.length > 0)
      return meant.map((row) => ({ ...row, said }))
    const nth = before[at] ?? before.at(-1)
    if (nth && !group.things.some(({ media }) => media) && group.runs.length === 0) used.add(nth)
    // "One square and one tall" makes each again.
    const isAlike = group.things.every(({ media }) => !media) && group.runs.length === 0
    return newRows(
      [group],
      { ...present, ...(isAlike && nth && { media: nth.media, products: [nth.product] }) },
      [],
    )
  })
  // "Make it wide. Also for the mug"
  const isBoth =
    Object.keys(spoken.wishes).length > 0 &&
    ordered.every(({ things }) => things.every(({ media }) => !media)) &&
    ordered.some(({ runs }) => runs.length > 0) &&
    isMore
  return {
    rows: isBoth ? [...before, ...rows] : rows,
    isSaid: true,
    isMore,
    isApart: ordered.some(isPlace),
  }
}
