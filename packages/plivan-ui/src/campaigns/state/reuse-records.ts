import { type CampaignsData, buildCampaignsData, type DataInput } from './campaigns-data.ts'

// Typing stores the whole state at every pause and reads it back. Here, unchanged records keep
// their identity, so that a long publish list is not rendered again each time.

/** Replaces new records with the former ones that are equal to them. */
export function reuseRecords<Item>(
  former: readonly Item[],
  items: readonly Item[],
  keyOf: (item: Item) => string,
) {
  const known = new Map(former.map((item) => [keyOf(item), item]))
  return reuseList(
    former,
    items.map((item) => {
      const before = known.get(keyOf(item))
      return before && JSON.stringify(before) === JSON.stringify(item) ? before : item
    }),
  )
}

/** Returns the former list if the new one has the same records. */
export const reuseList = <Item>(former: readonly Item[], items: readonly Item[]) =>
  items.length === former.length && items.every((item, at) => item === former[at]) ? former : items

/** Arranges the account again only when something that it depends on has changed. */
export function createArranger() {
  let last: { input: DataInput; arranged: string; data: CampaignsData } | undefined
  return (input: DataInput) => {
    const { tree, ownSwitches, links, state } = input
    const arranged = JSON.stringify([state.groups, state.thresholds, state.activity, links])
    const isSame =
      last?.arranged === arranged &&
      last.input.tree === tree &&
      last.input.ownSwitches === ownSwitches
    if (!last || !isSame) last = { input, arranged, data: buildCampaignsData(input) }
    return last.data
  }
}
