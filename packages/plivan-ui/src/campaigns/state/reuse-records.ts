import { type CampaignsData, buildCampaignsData, type DataInput } from './campaigns-data.ts'

// Each pause in typing saves the whole state and reads it back. These functions keep the identity
// of unchanged records, so that a long publish list is not rerendered each time.

/** Replaces new records with the previous ones that are equal to them. */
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

/** Returns the previous list if the new one has the same records. */
export const reuseList = <Item>(former: readonly Item[], items: readonly Item[]) =>
  items.length === former.length && items.every((item, at) => item === former[at]) ? former : items

/** Rebuilds the account's data only if something that it depends on has changed. */
export function createArranger() {
  let last: { input: DataInput; arranged: string; data: CampaignsData } | undefined
  return (input: DataInput) => {
    const { tree, ownSwitches, links, state, price, earlyAds = [] } = input
    const { groups, thresholds, activity, formerPages } = state
    const shared = [groups, thresholds, activity, formerPages]
    const arranged = JSON.stringify([shared, links, price, ...earlyAds])
    const isSame =
      last?.arranged === arranged &&
      last.input.tree === tree &&
      last.input.ownSwitches === ownSwitches
    if (!last || !isSame) last = { input, arranged, data: buildCampaignsData(input) }
    return last.data
  }
}
