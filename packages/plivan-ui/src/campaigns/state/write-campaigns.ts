import { create } from 'zustand'
import { isAbortError } from '../../core/errors/abort.ts'
import { errorMessage } from '../../core/errors/api-error.ts'
import { onUserLeft } from '../../core/sign-out.ts'
import { updateState } from '../../core/slots/server-state.ts'
import {
  type CampaignsState,
  parseCampaignsState,
  serializeCampaignsState,
} from './campaigns-state.ts'
import { CAMPAIGNS_STATE_KEY } from './slot-keys.ts'

/** May be applied more than once, so applying it again must change nothing. */
export type CampaignsChange = (state: CampaignsState) => CampaignsState

interface Unsaved {
  changes: readonly CampaignsChange[]
  /** Why the last write failed. */
  error: string | null
}

/** This window's changes that the server has not saved yet. The pages already show them. */
export const useUnsavedChanges = create<Unsaved>(() => ({ changes: [], error: null }))
onUserLeft(() => useUnsavedChanges.setState(useUnsavedChanges.getInitialState()))

export const withChanges = (state: CampaignsState, changes: readonly CampaignsChange[]) =>
  changes.reduce((changed, change) => change(changed), state)

/**
 * Changes the campaign data that the shop's members share, and also saves what earlier writes could
 * not. Rejects if the data cannot be read or written, or if the change throws.
 */
export async function writeCampaigns(change: CampaignsChange = (state) => state) {
  let carried: readonly CampaignsChange[] = []
  await updateState('org', CAMPAIGNS_STATE_KEY, (value) => {
    carried = useUnsavedChanges.getState().changes
    return serializeCampaignsState(withChanges(parseCampaignsState(value), [...carried, change]))
  })
  useUnsavedChanges.setState(({ changes }) => ({
    changes: changes.filter((kept) => !carried.includes(kept)),
    error: null,
  }))
}

/**
 * Records something that has already happened, such as a change at Meta. Never rejects: what cannot
 * be saved now is sent with the next write.
 */
export async function recordChange(change: CampaignsChange) {
  useUnsavedChanges.setState(({ changes }) => ({ changes: [...changes, change] }))
  try {
    await writeCampaigns()
  } catch (error) {
    if (!isAbortError(error)) useUnsavedChanges.setState({ error: errorMessage(error) })
  }
}
