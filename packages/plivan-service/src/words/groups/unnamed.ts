import type { Thing } from '../pieces.ts'
import { type Group, isChosen, isPlace, isSilent, saysNothing, tell, toldIn } from './group.ts'

/** Whether a thing has a real count. "Some pictures" are only assumed to be two. */
const isCounted = ({ count, isArticle }: Thing) =>
  count !== undefined && !(isArticle && count === 2)

/**
 * Whether a group names nothing, such as "two" and "a square one". It then belongs to what was
 * named before.
 */
const isUnnamed = ({ things, runs }: Group) =>
  runs.length === 0 && things.every((thing) => !thing.media && !thing.isMore)

/** Joins groups that only count or describe something with the groups that name it. */
export function withUnnamed(groups: readonly Group[]): Group[] {
  const all: Group[] = []
  for (const [at, group] of groups.map(withCountOfEach).entries()) {
    const place = all.findLastIndex(({ things }) => things.length > 0)
    const last = all[place]
    const joined =
      last &&
      isUnnamed(group) &&
      (pointedAt(last, group) ?? counted(last, group) ?? apart(last, group, groups[at + 1]))
    const named = ofNamed(all.at(-1), group) ?? ofKind(all.at(-1), group)
    if (all.some((each) => isSameOrder(each, group))) continue
    if (joined) all[place] = joined
    else if (named) all[all.length - 1] = named
    else all.push(group)
  }
  return all
}

const namesIn = ({ runs }: Group) => runs.flatMap(({ names }) => names.flat()).join(' ')

/**
 * Whether an order is only repeated. "My son wants a video of the lamp. So, a video of the lamp,
 * please" asks for one video.
 */
function isSameOrder(one: Group, other: Group) {
  const [[head, more], [thing, another]] = [one.things, other.things]
  const isAlike = head?.media !== undefined && head.media === thing?.media && !more && !another
  const isOne = head?.isArticle && thing?.isArticle && other.sentence !== one.sentence
  return (
    isAlike &&
    isOne === true &&
    namesIn(one) !== '' &&
    namesIn(one) === namesIn(other) &&
    !other.signs.has('also') &&
    saysNothing(other)
  )
}

/**
 * Joins an order with the product that was named just before: "Next: the lamp. One picture", "do
 * the teapot the same way, a video and a picture"
 */
function ofNamed(last: Group | undefined, group: Group): Group | undefined {
  // "The candle, dark, one video", "the mug is on sale. A video of it"
  const isNamed =
    last?.things.length === 0 &&
    (last.sentence === group.sentence ||
      [last, ...last.runs].every((told) => isSilent({ ...told, offer: {} })))
  const isNew = group.things.some(({ media }) => media) && !group.things.some(isChosen)
  const isApart =
    (['also', 'and'] as const).some((sign) => group.signs.has(sign)) ||
    (['refuse', 'instead', 'instead of'] as const).some(
      (sign) => group.signs.has(sign) || last?.signs.has(sign),
    )
  // "A picture of it"
  const isOfIt = isNamed && (group.runs.length === 0 || namesIn(group) === namesIn(last))
  return isOfIt && isNew && !isApart
    ? {
        ...group,
        runs: [...group.runs, ...last.runs],
        signs: new Set([...last.signs, ...group.signs]),
      }
    : undefined
}

/**
 * Adds the media if it is named only afterwards: "Do a fast one for the balm. A video, of course"
 */
function ofKind(last: Group | undefined, group: Group): Group | undefined {
  const [[head, another], [thing, more]] = [last?.things ?? [], group.things]
  const isOne = head && (head.count ?? 1) === 1 && !head.media && !another && !isChosen(head)
  const isKind = thing?.media && thing.count === undefined && !more && group.runs.length === 0
  const isAlone = group.signs.size === 0 && group.sentence !== last?.sentence
  return last && isOne && isKind && isAlone && saysNothing(group)
    ? { ...last, things: [{ ...head, media: thing.media }] }
    : undefined
}

/**
 * Adds the wishes for "that one" to the result before it: "I like the second one, make that one
 * wide", "all good except the last, that one wide"
 */
function pointedAt(last: Group, group: Group): Group | undefined {
  const [[head, another], [thing]] = [last.things, group.things]
  const isThat = thing?.isThe === true && !isPlace(thing) && !thing.isAmong && isSilent(thing)
  const isDropped = last.signs.has('refuse') && !last.signs.has('except')
  const isTold = !saysNothing(group)
  if (!isThat || !isTold || isDropped || !head || another || !isChosen(head)) return undefined
  const signs = [...last.signs].filter((sign) => sign !== 'refuse' && sign !== 'except')
  const all: Group = { ...last, signs: new Set(signs) }
  for (const told of toldIn(group)) tell(all, told)
  return all
}

/**
 * Adds a count to what was named before, as in "Mug pics, 3" and "a picture. Two, actually". Things
 * that already have a count keep it, as in "ten days, then seven".
 */
function counted(last: Group, group: Group): Group | undefined {
  const [{ isBare, count } = { isBare: false }] = group.things
  if (!isBare) return undefined
  // "Pictures of the mug and the vase, two each", "a video and a picture, two of each"
  const isEach = group.signs.has('each')
  const all: Group = {
    ...last,
    signs: isEach ? new Set([...last.signs, 'each']) : last.signs,
    things: last.things.map((thing, at) =>
      (isEach || at === last.things.length - 1) && !isCounted(thing) ? { ...thing, count } : thing,
    ),
  }
  const { wishes, stretch, lines } = group
  tell(all, { wishes, stretch, lines })
  return all
}

/** Adds different versions of one video: "A video of the mug, a 30s and a 15s cut" are two. */
function apart(last: Group, group: Group, next?: Group): Group | undefined {
  const [head, another] = last.things
  const isVersion = (each?: Group) =>
    each !== undefined &&
    each.sentence === last.sentence &&
    isUnnamed(each) &&
    !each.things.some(isChosen) &&
    !saysNothing(each) &&
    !(['also', 'refuse', 'instead'] as const).some((sign) => each.signs.has(sign))
  const isOne = head?.media !== undefined && (head.count ?? 1) === 1 && !another
  return isOne && isVersion(group) && (last.parts.length > 0 || isVersion(next))
    ? {
        ...last,
        parts: [...last.parts, ...group.things.map((thing) => ({ ...group, things: [thing] }))],
      }
    : undefined
}

/** Applies the count to each thing that follows: "Two of each: videos and pictures of the mug" */
function withCountOfEach(group: Group): Group {
  const {
    things: [head],
    parts,
    runs,
  } = group
  const things = parts.flatMap((part) => part.things)
  const isEach = group.signs.has('each') && head !== undefined && !head.media
  if (!isEach || things.length === 0) return group
  return {
    ...group,
    things: things.map((thing) => ({ ...thing, count: thing.count ?? head.count ?? 1 })),
    runs: [...runs, ...parts.flatMap((part) => part.runs)],
    parts: [],
  }
}
