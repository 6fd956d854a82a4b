import { create } from 'zustand'
import { type ActionNotDone, NOTHING } from '../../../core/actions/action-result.ts'
import { createOneAtATime } from '../../../core/actions/one-at-a-time.ts'
import { onSignOut } from '../../../core/sign-out.ts'
import { getStateStore } from '../../../core/slots/server-state.ts'
import { reloadTrees } from '../../entry/meta-tree.ts'
import type { AdSetView } from '../../state/campaigns-data.ts'
import { campaignsNow } from '../../state/campaigns-now.ts'
import type { PendingEntry } from '../../state/campaigns-state.ts'
import { refuseWithCode } from '../../state/refusals.ts'
import { CAMPAIGNS_STATE_KEY } from '../../state/slot-keys.ts'
import { useUnsavedChanges } from '../../state/write-campaigns.ts'
import { pendingOf } from '../list/publish-list.ts'
import { saveTypedWords } from '../list/typed-words.ts'
import { PUBLISH_COPY } from '../publish-copy.ts'
import { dropWords } from '../words/ad-words.ts'
import { readBatchesOf } from './batches.ts'
import { publishRow } from './publish-row.ts'
import { newBatch } from './record-made.ts'

const COPY = PUBLISH_COPY.outcome

/** The outcome of a click on "Publish all". */
export interface Published {
  /** The number of ads that were created, or would have been in a trial. */
  made: number
  isTrial: boolean
  /** The number of ads that were not created. */
  refused: number
  /**
   * Why the first of the refused ads was not created. Ads that wait for an approval are in `held`
   * instead.
   */
  problem: Exclude<ActionNotDone, { why: 'nothing' | 'held' }> | null
  /** The first answer that requires an approval, with all rows that wait for one. */
  held: (Held & { rows: readonly HeldRow[] }) | null
}

type Held = Extract<ActionNotDone, { why: 'held' }>
/** Each ad has its own approval. */
type HeldRow = Pick<Held, 'hold'> & { id: string }

const NONE: Published = { made: 0, isTrial: false, refused: 0, problem: null, held: null }

/** The rows that this window is publishing, including those that wait for their turn. */
export const usePublishing = create<{ ids: readonly string[] }>(() => ({ ids: [] }))
onSignOut(() => usePublishing.setState({ ids: [] }))

const releaseRows = (done: readonly string[]) =>
  usePublishing.setState(({ ids }) => ({ ids: ids.filter((id) => !done.includes(id)) }))

const presses = createOneAtATime()
/** Whether rows of an ad set are being published. Already true while the list is read first. */
export const useIsPublishing = presses.useIsRunning

/**
 * Publishes from the list of an ad set. Does nothing while an earlier call for the same ad set is
 * running.
 */
export const publishAll = (adSetId: string, rowIds?: readonly string[]) =>
  presses.run(adSetId, () => publishRows(adSetId, rowIds))

/** Publishes the rows of an ad set, or only the given ones, one after another as paused ads. */
export async function publishRows(
  adSetId: string,
  rowIds?: readonly string[],
): Promise<Published | typeof NOTHING> {
  const adSet = campaignsNow().data?.adSets.find(({ id }) => id === adSetId)
  if (!adSet) return NOTHING
  const seen = new Map(pendingOf(adSet.id).map((row) => [row.id, wordsOf(row)]))
  // Ad copy that arrives from now on is too late: the ads get what the operator has seen.
  for (const id of rowIds ?? seen.keys()) dropWords(id)
  await saveTypedWords()
  // Another member may have changed the list or published from it.
  await Promise.all([
    getStateStore().prefetch('org', [CAMPAIGNS_STATE_KEY], true),
    readBatchesOf(adSet.id),
  ])
  if (getStateStore().slot('org', CAMPAIGNS_STATE_KEY).status === 'error') {
    return { ...NONE, problem: refuseWithCode('LIST_UNREAD', COPY.listNotRead) }
  }
  // After a sign-out, the list is unknown.
  if (!campaignsNow().data) return NOTHING
  const wanted = pendingOf(adSet.id).filter(({ id }) => !rowIds || rowIds.includes(id))
  if (wanted.length === 0) {
    return { ...NONE, problem: refuseWithCode('LIST_EMPTY', COPY.noneLeft) }
  }
  const rows = wanted.filter((row) => (seen.get(row.id) ?? wordsOf(row)) === wordsOf(row))
  const changed = wanted.filter((row) => !rows.includes(row))
  const ids = rows.map(({ id }) => id)
  usePublishing.setState((held) => ({ ids: [...held.ids, ...ids] }))
  try {
    const outcome = await publishEach(adSet, rows, (row) => changed.push(row))
    const [first] = changed
    if (first) {
      const message = COPY.changed(first.name, changed.length)
      outcome.problem ??= refuseWithCode('LIST_CHANGED', message)
    }
    return outcome
  } finally {
    releaseRows(ids)
  }
}

/** Joins all text fields of a row, to detect whether they still are what the operator has seen. */
const wordsOf = ({ name, headline, text, link, description = '', pageId = '' }: PendingEntry) =>
  [name, headline, text, link, description.trim(), pageId.trim()].join('\n')

async function publishEach(
  adSet: AdSetView,
  rows: readonly PendingEntry[],
  onChanged: (row: PendingEntry) => void,
): Promise<Published> {
  const batch = newBatch(adSet)
  const outcome = { ...NONE }
  for (const seen of rows) {
    // Publishing the ads before this one can take minutes, in which another member may change or
    // remove it.
    // oxlint-disable-next-line no-await-in-loop -- an account's changes must reach Meta in order
    await getStateStore().prefetch('org', [CAMPAIGNS_STATE_KEY], true)
    const row = pendingOf(adSet.id).find(({ id }) => id === seen.id)
    if (!row || wordsOf(row) !== wordsOf(seen)) {
      releaseRows([seen.id])
      if (row) onChanged(row)
      continue
    }
    const creative = campaignsNow().creatives.find(({ id }) => id === row.creativeId)
    // oxlint-disable-next-line no-await-in-loop -- an account's changes must reach Meta in order
    const result = await publishRow(batch, row, creative)
    releaseRows([row.id])
    if (!result.ok) {
      if (result.why === 'nothing') break
      outcome.refused += 1
      if (result.why === 'held') {
        const first = outcome.held ?? { ...result, rows: [] }
        outcome.held = { ...first, rows: [...first.rows, { id: row.id, hold: result.hold }] }
      } else outcome.problem ??= result
    } else if (!('by' in result)) {
      outcome.made += 1
      outcome.isTrial ||= result.isTrial
      const { error } = useUnsavedChanges.getState()
      if (error) {
        // Stops here, because the outcomes of the next ads could not be saved either.
        outcome.problem = refuseWithCode('NOT_RECORDED', COPY.notRecorded(error))
        break
      }
    }
  }
  // Not awaited, so that the operator can try again immediately. The account is read because a
  // refusal may mean that the ad set is gone, or that the shop has to connect again.
  void reloadTrees()
  return outcome
}
