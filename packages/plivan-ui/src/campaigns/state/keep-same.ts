import { type CampaignsData, buildCampaignsData, type DataInput } from './campaigns-data.ts'

// Each typed word stores the whole state and reads it back. What it did not change stays the same
// record here, so that a long publish list is not drawn anew while somebody types.

/** Puts the former records in the place of equal new ones. */
export function keepSame<Item>(
  former: readonly Item[],
  items: readonly Item[],
  keyOf: (item: Item) => string,
) {
  const known = new Map(former.map((item) => [keyOf(item), item]))
  return keepList(
    former,
    items.map((item) => {
      const before = known.get(keyOf(item))
      return before && JSON.stringify(before) === JSON.stringify(item) ? before : item
    }),
  )
}

/** The former list when the new one holds the same records. */
export const keepList = <Item>(former: readonly Item[], items: readonly Item[]) =>
  items.length === former.length && items.every((item, at) => item === former[at]) ? former : items

/** Arranges the account again only when that would come to something else. */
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
