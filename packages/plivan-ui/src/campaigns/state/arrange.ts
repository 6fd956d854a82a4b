import type { CampaignGroup } from './campaigns-state.ts'

/** Moves campaigns to the end of other groups. `to` maps each campaign to its new group. */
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
