import type { Thing } from '../pieces.ts'
import { type Group, isSilent, nothingTold, tell, type Told } from './group.ts'

const APART = ['refuse', 'instead of', 'change'] as const

const isThere = ({ isThe, nth, isOther }: Thing) => isThe || nth !== undefined || isOther

/** Whether words order something new that they name: "a picture of the lamp", but not "one square" */
const isListed = (group: Group) => !group.things.some(isThere) && isNamed(group)
const isNamed = ({ things, runs, signs }: Group) =>
  things.length > 0 &&
  !APART.some((sign) => signs.has(sign)) &&
  (runs.length > 0 || things.some(({ media }) => media !== undefined))

const toldOf = (group: Group): Told[] => [group, ...group.runs]

/** What stands behind "a picture of the lamp" or "a lamp picture" */
const toldBehind = (group: Group): Told[] =>
  group.runs.length > 0 && group.things.every(({ slugs }) => slugs.length === 0)
    ? group.runs.slice(-1)
    : [group]

/** Prices tell of what they stand beside. */
const withoutOffer = ({ wishes, stretch, lines }: Told): Told => ({
  ...nothingTold(),
  wishes,
  stretch,
  lines,
})

/**
 * "Two pictures of the mug and three of the lamp, square": what stands behind a list is said of all in it, unless
 * something was said of another one already.
 */
function shareIn(list: readonly Group[]) {
  const last = list.at(-1)
  const others = list.slice(0, -1)
  if (!last || others.length === 0) return
  if (others.some((group) => toldOf(group).some((told) => !isSilent(withoutOffer(told))))) return
  const keys = others.flatMap(({ things }) => things.flatMap(({ wishes }) => Object.keys(wishes)))
  for (const told of toldBehind(last).map(withoutOffer)) {
    // "A square video of the mug and a picture of the lamp, wide"
    if (Object.keys(told.wishes).some((key) => keys.includes(key))) continue
    for (const group of others) tell(group, told)
  }
}

/** Shares what stands behind the things of each sentence, and behind "one of the mug and one of the lamp". */
export function shareBehind(groups: readonly Group[]) {
  for (const sentence of new Set(groups.map((group) => group.sentence)))
    shareIn(groups.filter((group) => group.sentence === sentence && isListed(group)))
  for (const { parts } of groups)
    if (parts.every(({ runs }) => runs.length > 0)) shareIn(parts.filter(isNamed))
}
