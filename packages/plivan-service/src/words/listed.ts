import { type Group, isSilent, type Told } from './groups/group.ts'
import { isThere } from './rows-meant.ts'

const toldIn = (group: Group): Told[] => [...group.things, group, ...group.runs]

/** "The lamp video and the mug picture brighter" is said of both. */
export function withListed(groups: readonly Group[]): Group[] {
  const all: Group[] = []
  for (const group of groups.toReversed()) {
    const next = all[0]
    const isListed =
      next?.signs.has('and') === true &&
      !next.signs.has('make') &&
      next.sentence === group.sentence &&
      [group, next].every((each) => isThere(each) && each.things.length > 0) &&
      toldIn(group).every(isSilent)
    const wishes = Object.assign({}, ...(isListed ? toldIn(next) : []).map((told) => told.wishes))
    all.unshift(isListed ? { ...group, wishes } : group)
  }
  return all
}
