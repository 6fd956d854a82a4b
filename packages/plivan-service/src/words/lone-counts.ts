import { type Group, isSilent, tell } from './groups/group.ts'
import type { Thing } from './pieces.ts'

const isUnnamed = ({ media, isMore, isSame }: Thing) => !media && !isMore && !isSame

/** "Some pictures" are two until somebody counts them. */
const isCounted = ({ count, isArticle }: Thing) =>
  count !== undefined && !(isArticle && count === 2)

/** "Two" and "two each", of which nothing else is said */
function isLoneCount({ things: [thing, another], runs }: Group) {
  return (
    thing?.isBare === true && !another && isUnnamed(thing) && isSilent(thing) && runs.length === 0
  )
}

/**
 * "Mug pics, 3" and "a picture. Two, actually" count what was named before. A number or a place behind what is
 * counted already, as in "ten days, then seven", counts nothing.
 */
export function withLoneCounts(groups: readonly Group[]): Group[] {
  const all: Group[] = []
  for (const group of groups.map(withCountOfEach)) {
    const place = all.findLastIndex(({ things }) => things.length > 0)
    const last = all[place]
    const count = group.things[0]?.count
    // "Pictures of the mug. Four, square"
    const isOfAll = isSilent(group) || last?.things.every((thing) => !isCounted(thing))
    if (!isLoneCount(group) || !last || !isOfAll) {
      all.push(group)
      continue
    }
    // "Pictures of the mug and the vase, two each", "a video and a picture, two of each"
    const isEach = group.signs.has('each')
    const { wishes, stretch, lines } = group
    const counted: Group = {
      ...last,
      signs: isEach ? new Set([...last.signs, 'each']) : last.signs,
      things: last.things.map((thing, at) =>
        (isEach || at === last.things.length - 1) && !isCounted(thing)
          ? { ...thing, ...(count !== undefined && { count }) }
          : thing,
      ),
    }
    tell(counted, { wishes, stretch, lines })
    all[place] = counted
  }
  return all
}

/** "Two of each: videos and pictures of the mug" */
function withCountOfEach(group: Group): Group {
  const [head, another] = group.things
  const things = group.parts.flatMap((part) => part.things)
  const isEach = head && !another && isUnnamed(head) && group.signs.has('each')
  if (!isEach || things.length === 0 || !things.every(({ media }) => media)) return group
  return {
    ...group,
    things: things.map((thing) => ({ ...thing, count: thing.count ?? head.count ?? 1 })),
    runs: [...group.runs, ...group.parts.flatMap(({ runs }) => runs)],
    parts: [],
  }
}
