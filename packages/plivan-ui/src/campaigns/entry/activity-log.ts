import { getStateStore } from '../../core/slots/server-state.ts'
import { readSucceeded } from '../../core/slots/state-slot.ts'
import type { ActivityEntry } from '../state/campaigns-state.ts'
import { parseCampaignsState } from '../state/campaigns-state.ts'
import { CAMPAIGNS_STATE_KEY, PUBLISHED_KEYS } from '../state/slot-keys.ts'
import {
  type CampaignsChange,
  recordChange,
  useUnsavedChanges,
  withChanges,
} from '../state/write-campaigns.ts'

type Deed = Pick<ActivityEntry, 'at' | 'campaignId' | 'kind' | 'adId'>

const isSame = (a: Deed, b: Deed) =>
  a.at === b.at && a.campaignId === b.campaignId && a.kind === b.kind && a.adId === b.adId

/**
 * Adds entries to the log, which is sorted newest first. A new entry about the same change replaces
 * the old one.
 */
export const mergeActivity =
  (entries: readonly ActivityEntry[]): CampaignsChange =>
  (state) => ({
    ...state,
    activity: [
      ...entries,
      ...state.activity.filter((held) => !entries.some((entry) => isSame(entry, held))),
    ].toSorted((a, b) => b.at.localeCompare(a.at)),
  })

/** Logs changes made at Meta. `more` changes the state in the same write. Never rejects. */
export const logActivity = (entries: readonly ActivityEntry[], more?: CampaignsChange) =>
  recordChange((state) => mergeActivity(entries)(more ? more(state) : state))

/** Removes the log entry of a change that was undone. Never rejects. */
export const unlog = (entry: Deed) =>
  recordChange((state) => ({
    ...state,
    activity: state.activity.filter((held) => !isSame(entry, held)),
  }))

/**
 * Reads the log and the published ads again, to include changes by other members and windows.
 * Throws if that fails.
 */
export async function readActivityAnew() {
  const store = getStateStore()
  await store.prefetch('org', [CAMPAIGNS_STATE_KEY, ...PUBLISHED_KEYS], true)
  const slot = store.slot('org', CAMPAIGNS_STATE_KEY)
  if (!readSucceeded(slot)) throw new Error(slot.error ?? undefined)
}

/** Returns the activity log, newest first. */
export const activityNow = () => {
  const { value } = getStateStore().slot('org', CAMPAIGNS_STATE_KEY)
  return withChanges(parseCampaignsState(value), useUnsavedChanges.getState().changes).activity
}
