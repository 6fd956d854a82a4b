import { type Group, isChosen, isSilent, saysNothing, tell, type Told, toldIn } from './group.ts'

const APART = ['refuse', 'instead of', 'change'] as const

const isNamed = ({ things, runs, signs }: Group) =>
  things.length > 0 &&
  !APART.some((sign) => signs.has(sign)) &&
  (runs.length > 0 || things.some(({ media }) => media !== undefined))
/**
 * Whether words order something new that they name: "a picture of the lamp", but not "one square"
 */
const isOrdered = (group: Group) => isNamed(group) && !group.things.some(isChosen)

/**
 * "The lamp video and the mug picture", but neither "the lamp video and make the picture …" nor "…
 * and the mug is fine"
 */
const isListed = (group: Group, next: Group) =>
  !next.signs.has('make') &&
  !next.signs.has('fine') &&
  next.sentence === group.sentence &&
  [group, next].every(({ things }) => things.length > 0 && things.every(isChosen))

/** The neighbours in a list, in pairs: "the first, the second and the third one" */
function listedPairs(groups: readonly Group[]) {
  const pairs: [Group, Group][] = []
  for (let at = groups.length - 2; at >= 0; at -= 1) {
    const [group, next] = groups.slice(at, at + 2)
    if (!group || !next || !isListed(group, next)) continue
    // After a comma, the list has to continue.
    const isComma = next.from === group.to + 2 && pairs[0]?.[0] === next
    if (next.signs.has('and') || isComma) pairs.unshift([group, next])
  }
  return pairs
}

/** The wishes after "a picture of the lamp" or "a lamp picture". */
const toldBehind = (group: Group): Told[] =>
  group.runs.length > 0 && group.things.every(({ slugs }) => slugs.length === 0)
    ? group.runs.slice(-1)
    : [group]

/** A price only applies to the thing next to it. */
const withoutOffer = (told: Told): Told => ({ ...told, offer: {} })

/**
 * Words after a list apply to everything in it, as in "Two pictures of the mug and three of the
 * lamp, square". This does not hold if an earlier entry has wishes of its own.
 */
function shareIn(list: readonly Group[]) {
  const last = list.at(-1)
  const others = list.slice(0, -1)
  if (!last || !others.every((group) => [group, ...group.runs].map(withoutOffer).every(isSilent)))
    return
  const keys = others.flatMap(({ things }) => things.flatMap(({ wishes }) => Object.keys(wishes)))
  for (const { wishes, stretch, lines, offer } of toldBehind(last)) {
    // "A square video of the mug and a picture of the lamp, wide"
    if (Object.keys(wishes).some((key) => keys.includes(key))) continue
    const { isPriceShown } = offer
    for (const group of others)
      tell(group, { wishes, stretch, lines, ...(isPriceShown && { offer: { isPriceShown } }) })
  }
}

/**
 * In "Add two pictures of the mug and one of the lamp", the words "add" and "pictures" are said
 * once and count for both.
 */
function shareOrder(list: readonly Group[]) {
  const all = list.flatMap(({ things }) => things)
  // "2 mug and 1 lamp picture"
  let { media } = all.find((thing) => thing.media) ?? {}
  for (const [at, thing] of all.entries()) {
    media = thing.media ??= media
    // "Three pictures of the mug and the same number of the lamp"
    if (thing.isSame) thing.count ??= all[at - 1]?.count
  }
  for (const sign of ['also', 'instead'] as const)
    if (list.some(({ signs }) => signs.has(sign))) for (const { signs } of list) signs.add(sign)
}

/**
 * Applies the words after a list to everything in it, in each sentence and in "one of the mug and
 * one of the lamp".
 */
export function shareTrailingWishes(groups: readonly Group[]) {
  for (const sentence of new Set(groups.map((group) => group.sentence))) {
    const ordered = groups.filter((group) => group.sentence === sentence && isOrdered(group))
    shareIn(ordered)
    shareOrder(ordered)
  }
  const pairs = listedPairs(groups)
  for (const pair of pairs.toReversed()) shareIn(pair)
  for (const [group, next] of pairs) {
    // "Brighter for the first and the second one", but not "the first one brighter, and keep the
    // second one"
    const isNear = next.from === group.to + 1 && next.to === next.from + 1
    if (isNear && saysNothing(next)) for (const told of toldIn(group)) tell(next, told)
  }
  // "2 and 3 are great"
  for (const [at, group] of groups.entries()) {
    const next = groups[at + 1]
    const isPraised = next?.signs.has('fine') && next.signs.has('and') && next.from === group.to + 1
    if (isPraised && group.things.some(isChosen) && saysNothing(group)) group.signs.add('fine')
  }
  for (const { parts } of groups)
    if (parts.every(({ runs }) => runs.length > 0)) shareIn(parts.filter(isNamed))
}
