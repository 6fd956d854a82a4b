import { type Group, isSilent } from './groups/group.ts'

/** "One 30s", "a 15s cut": told apart by how they shall be, and of nothing else than what was named before */
const isVersion = ({ things, runs, signs, ...group }: Group) =>
  runs.length === 0 &&
  things.length > 0 &&
  things.every((thing) => {
    const isOne = (thing.count ?? 1) === 1 && !thing.isThe && thing.nth === undefined
    return !thing.media && isOne && !(isSilent(thing) && isSilent(group))
  }) &&
  !(['also', 'refuse', 'instead'] as const).some((sign) => signs.has(sign))

/** "A video of the mug, a 30s and a 15s cut" are two, which are told apart. */
export function withVersions(groups: readonly Group[]): Group[] {
  const all: Group[] = []
  for (let at = 0; at < groups.length; at += 1) {
    const group = groups[at]
    if (!group) break
    const next = groups.slice(at + 1)
    const end = next.findIndex((each) => each.sentence !== group.sentence || !isVersion(each))
    const versions = end < 0 ? next : next.slice(0, end)
    const parts = versions.flatMap((version) =>
      version.things.map((thing) => ({ ...version, things: [thing] })),
    )
    const [head, another] = group.things
    const isOne = head?.media && !another && (head.count ?? 1) === 1 && group.parts.length === 0
    if (isOne && parts.length > 1) {
      all.push({ ...group, parts })
      at += versions.length
    } else all.push(group)
  }
  return all
}
