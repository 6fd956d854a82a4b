import { create } from 'zustand'
import { type ActionNotDone, NOTHING } from '../../../core/actions/action-result.ts'
import { createOneAtATime } from '../../../core/actions/one-at-a-time.ts'
import { onSignOut } from '../../../core/sign-out.ts'
import { getStateStore } from '../../../core/slots/server-state.ts'
import { reloadTrees } from '../../entry/meta-tree.ts'
import type { AdSetView } from '../../state/campaigns-data.ts'
import type { PendingEntry } from '../../state/campaigns-state.ts'
import { CAMPAIGNS_STATE_KEY } from '../../state/slot-keys.ts'
import { campaignsNow } from '../../state/use-campaigns.ts'
import { useUnsavedChanges } from '../../state/write-campaigns.ts'
import { listNow } from '../list/publish-list.ts'
import { saveTypedWords } from '../list/typed-words.ts'
import { PUBLISH_COPY } from '../publish-copy.ts'
import { dropWords } from '../words/ad-words.ts'
import { readBatches } from './batches.ts'
import { publishRow } from './publish-row.ts'
import { newPress } from './record-made.ts'

const COPY = PUBLISH_COPY.outcome

/** What a press of "Publish all" came to. */
export interface Published {
  /** The ads that were made, or would have been in a trial. */
  made: number
  isTrial: boolean
  /** The ads that were not made. */
  refused: number
  /** Why the first of them was not. */
  problem: Exclude<ActionNotDone, { why: 'nothing' }> | null
}

/** The presses of this window that are still at work, by ad set, with the rows that remain. */
export const usePublishing = create<{ left: ReadonlyMap<string, readonly string[]> }>(() => ({
  left: new Map(),
}))
onSignOut(() => usePublishing.setState({ left: new Map() }))

const presses = createOneAtATime()

/** Publishes the rows of an ad set one after another as paused ads, or only the named ones. */
export const publishRows = (adSet: AdSetView, rowIds?: readonly string[]) =>
  presses.run(adSet.id, async (): Promise<Published | typeof NOTHING> => {
    await saveTypedWords()
    // Another member may have changed the list or published from it.
    await Promise.all([
      getStateStore().prefetch('org', [CAMPAIGNS_STATE_KEY], true),
      readBatches(adSet.id),
    ])
    if (getStateStore().slot('org', CAMPAIGNS_STATE_KEY).status === 'error') {
      return { made: 0, isTrial: false, refused: 0, problem: refusal(COPY.listNotRead) }
    }
    const rows = listNow(adSet.id).filter(({ id }) => !rowIds || rowIds.includes(id))
    if (rows.length === 0) return NOTHING
    // Words that come now are too late: the ads get what the operator has seen.
    for (const { id } of rows) dropWords(id)
    try {
      return await publishEach(adSet, rows)
    } finally {
      usePublishing.setState(({ left }) => ({ left: new Map(left).set(adSet.id, []) }))
    }
  })

async function publishEach(adSet: AdSetView, rows: readonly PendingEntry[]): Promise<Published> {
  const press = newPress(adSet)
  const creatives = new Map(campaignsNow().creatives.map((one) => [one.id, one]))
  const outcome: Published = { made: 0, isTrial: false, refused: 0, problem: null }
  for (const [place, row] of rows.entries()) {
    const left = rows.slice(place).map(({ id }) => id)
    usePublishing.setState((held) => ({ left: new Map(held.left).set(adSet.id, left) }))
    // oxlint-disable-next-line no-await-in-loop -- Meta takes an account's changes in their order
    const result = await publishRow(press, row, creatives.get(row.creativeId))
    if (!result.ok) {
      if (result.why === 'nothing') break
      outcome.refused += 1
      outcome.problem ??= result
    } else if (!('by' in result)) {
      outcome.made += 1
      outcome.isTrial ||= result.isTrial
      const { error } = useUnsavedChanges.getState()
      if (error) {
        // The next ads would not be recorded either.
        outcome.problem = refusal(COPY.notRecorded(error))
        break
      }
    }
  }
  // A refusal may mean that the ad set is gone, or that the shop has to connect again.
  await reloadTrees()
  return outcome
}

const refusal = (message: string) =>
  ({ ok: false, why: 'refused', message, error: new Error(message) }) as const
