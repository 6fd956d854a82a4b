import { type ActionResult, NOTHING, resultOf } from '../../core/actions/action-result.ts'
import { ROUTES } from '../../core/routes.ts'
import { placeCampaigns } from '../state/arrange.ts'
import { ALL_CAMPAIGNS_GROUP, type CampaignsData } from '../state/campaigns-data.ts'
import { campaignsNow } from '../state/campaigns-now.ts'
import type { CampaignGroup } from '../state/campaigns-state.ts'
import { writeCampaigns } from '../state/write-campaigns.ts'
import { OPERATIONS_COPY } from './operations-copy.ts'

const COPY = OPERATIONS_COPY.group

type Groups = readonly CampaignGroup[]

/**
 * Counts the groups created in this window, so that two created in the same millisecond get
 * different ids.
 */
let made = 0

interface GroupInput {
  name: string
  link: string
}

/** The optional fields are set for a group that belongs to a product. */
type NewGroup = GroupInput & Partial<Pick<CampaignGroup, 'productId' | 'art' | 'target'>>

interface GroupsKeeper {
  dataNow: () => CampaignsData | null
  /** Rejects if the groups cannot be saved, or if the change itself throws. */
  write: (change: (groups: Groups) => Groups) => Promise<unknown>
}

/** Creates the operations on groups, independent of where the groups are stored. */
export function createGroupOperations({ dataNow, write }: GroupsKeeper) {
  const groupNow = (groupId: string) => dataNow()?.groups.find(({ id }) => id === groupId)
  const saveGroups = (change: (groups: Groups) => Groups) => resultOf(write(change))

  async function takeBack(change: (groups: Groups) => Groups): Promise<ActionResult> {
    const result = await saveGroups(change)
    return result.ok ? { ok: true, message: OPERATIONS_COPY.undone } : result
  }

  /** The current group of each campaign, for undoing a move. */
  const groupsOf = (campaignIds: readonly string[]) =>
    new Map(
      dataNow()?.campaigns.flatMap(({ id, groupId }) =>
        campaignIds.includes(id) ? [[id, groupId] as const] : [],
      ),
    )

  async function place(to: ReadonlyMap<string, string>): Promise<ActionResult> {
    const before = groupsOf([...to.keys()])
    const result = await saveGroups((groups) => {
      for (const targetId of to.values()) expectGroup(groups, targetId)
      return placeCampaigns(groups, to)
    })
    const undo = () => takeBack((groups) => placeCampaigns(groups, before))
    return result.ok ? { ok: true, undo } : result
  }

  /** Creates a group and moves campaigns into it. */
  async function addGroup(
    { name, link, productId = '', art = 'plivan', target = 10 }: NewGroup,
    campaignIds: readonly string[] = [],
  ): Promise<ActionResult<{ groupId: string }>> {
    made += 1
    const id = `c-${Date.now().toString(36)}${made}`
    const group = { id, name, link, productId, art, target, campaignIds: [] }
    const before = groupsOf(campaignIds)
    const result = await saveGroups((groups) =>
      placeCampaigns(
        groups.some((held) => held.id === id) ? groups : [...groups, group],
        placed(campaignIds, id),
      ),
    )
    return result.ok
      ? {
          ok: true,
          groupId: id,
          message: COPY.created(name),
          route: ROUTES.campaignGroup(id),
          undo: () =>
            takeBack((groups) =>
              placeCampaigns(
                groups.filter((held) => held.id !== id),
                before,
              ),
            ),
        }
      : result
  }

  /** Changes only the given fields, so that a colleague can change the others at the same time. */
  async function updateGroup(groupId: string, input: Partial<GroupInput>): Promise<ActionResult> {
    const group = groupNow(groupId)
    if (!group) return NOTHING
    const before = {
      ...(input.name !== undefined && { name: group.name }),
      ...(input.link !== undefined && { link: group.link }),
    }
    const result = await saveGroups((groups) => changed(groups, groupId, input))
    const undo = () => takeBack((groups) => changed(groups, groupId, before))
    return result.ok ? { ok: true, message: COPY.saved, undo } : result
  }

  /** The campaigns of an archived group are shown with those that have no group. */
  async function archiveGroup(groupId: string): Promise<ActionResult> {
    const group = groupNow(groupId)
    if (!group || group.archived) return NOTHING
    const result = await saveGroups((groups) => changed(groups, groupId, { archived: true }))
    const undo = () => takeBack((groups) => changed(groups, groupId, { archived: undefined }))
    return result.ok ? { ok: true, message: COPY.archived(group.name), undo } : result
  }

  /** Moves a campaign into another group, or out of its group. */
  async function moveCampaign(campaignId: string, groupId: string): Promise<ActionResult> {
    const campaign = dataNow()?.campaigns.find(({ id }) => id === campaignId)
    if (!campaign || campaign.groupId === groupId) return NOTHING
    const isLoose = groupId === ALL_CAMPAIGNS_GROUP
    const result = await place(new Map([[campaignId, groupId]]))
    const message = isLoose ? COPY.takenOut(campaign.name) : COPY.moved(campaign.name)
    return result.ok ? { ...result, message, route: ROUTES.campaign(groupId, campaignId) } : result
  }

  async function addCampaignsToGroup(
    groupId: string,
    campaignIds: readonly string[],
  ): Promise<ActionResult> {
    const held = groupNow(groupId)?.campaignIds
    const fresh = campaignIds.filter((id) => !held?.includes(id))
    if (fresh.length === 0) return NOTHING
    const result = await place(placed(fresh, groupId))
    return result.ok ? { ...result, message: COPY.added(fresh.length) } : result
  }

  return { addGroup, updateGroup, archiveGroup, moveCampaign, addCampaignsToGroup }
}

/**
 * The operations on the groups that the server stores. Other members may change the groups at the
 * same time.
 */
export const { addGroup, updateGroup, archiveGroup, moveCampaign, addCampaignsToGroup } =
  createGroupOperations({
    dataNow: () => campaignsNow().data,
    write: (change) => writeCampaigns((state) => ({ ...state, groups: [...change(state.groups)] })),
  })

const placed = (campaignIds: readonly string[], groupId: string) =>
  new Map(campaignIds.map((id) => [id, groupId]))

function expectGroup(groups: Groups, id: string) {
  const isThere = groups.some((group) => group.id === id && !group.archived)
  if (!isThere && id !== ALL_CAMPAIGNS_GROUP) throw new Error(COPY.gone)
}

function changed(groups: Groups, id: string, change: Partial<CampaignGroup>) {
  if (!groups.some((group) => group.id === id)) throw new Error(COPY.gone)
  return groups.map((group) => (group.id === id ? { ...group, ...change } : group))
}
