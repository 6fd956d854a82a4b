import type { CampaignGroup, PendingEntry } from './campaigns-state.ts'

/** Moves campaigns to the end of other groups. `to` names the new group of each campaign. */
export const placeCampaigns = (
  groups: readonly CampaignGroup[],
  to: ReadonlyMap<string, string>,
): readonly CampaignGroup[] =>
  to.size === 0
    ? groups
    : groups.map((group) => {
        const left = group.campaignIds.filter((id) => !to.has(id))
        const gained = [...to].flatMap(([id, groupId]) => (groupId === group.id ? [id] : []))
        const isSame = left.length === group.campaignIds.length && gained.length === 0
        return isSame ? group : { ...group, campaignIds: [...left, ...gained] }
      })

/** What this window did to the publish list and has not stored yet. */
export type PendingOp = { kind: 'add' | 'change'; row: PendingEntry } | { kind: 'remove' }

/** The publish list with the window's own changes, which are named by the ids of their rows. */
export function applyPendingOps(
  stored: readonly PendingEntry[],
  ops: ReadonlyMap<string, PendingOp>,
): PendingEntry[] {
  const known = new Set(stored.map(({ id }) => id))
  const added = [...ops].flatMap(([id, op]) =>
    op.kind === 'add' && !known.has(id) ? [op.row] : [],
  )
  const changed = stored.flatMap((row) => {
    const op = ops.get(row.id)
    if (!op) return [row]
    return op.kind === 'remove' ? [] : [op.row]
  })
  return [...added.reverse(), ...changed]
}
