import type { StateScope } from '@plivan/contract/records/state.ts'
import { create } from 'zustand'
import { derive } from '../../../core/adapters/derive.ts'
import { isAbortError } from '../../../core/errors/abort.ts'
import { errorMessage } from '../../../core/errors/api-error.ts'
import { onSignOut } from '../../../core/sign-out.ts'
import { getStateStore, updateState } from '../../../core/slots/server-state.ts'
import { UNREAD_SLOT } from '../../../core/slots/state-slot.ts'
import { serverTime } from '../../../core/transport/server-clock.ts'
import {
  applyBatchOps,
  type BatchOp,
  isRunning,
  isTaken,
  parseBatches,
  type PublishBatch,
  type PublishedAd,
  serializeBatches,
} from '../../state/publish-batches.ts'
import { batchesKeyOf } from '../../state/slot-keys.ts'

/** The ids of the batches that this window has created. */
export const ownBatchIds = new Set<string>()
onSignOut(() => ownBatchIds.clear())

/** How often, and after what delay, a failed write is retried automatically. */
const BATCH_RETRIES_MAX = 5
const RETRY_AFTER_MS = 4000

interface Unsaved {
  /** By ad set id. */
  ops: ReadonlyMap<string, readonly BatchOp[]>
  /** Why the outcomes could not be saved. Set once the automatic retries have ended. */
  error: string | null
}

/** The outcomes of published ads that the server has not saved yet. The page already shows them. */
export const useUnsavedOps = create<Unsaved>(() => ({ ops: new Map(), error: null }))

let retry: ReturnType<typeof setTimeout> | undefined
onSignOut(() => {
  clearTimeout(retry)
  useUnsavedOps.setState(useUnsavedOps.getInitialState())
})

const slots = getStateStore()
/** If an ad set's id cannot be part of a slot's key, its data is kept only in this window. */
export const slotOf = (scope: StateScope, key: string | undefined) =>
  key ? slots.slot(scope, key) : UNREAD_SLOT
const unsavedOf = (adSetId: string) => useUnsavedOps.getState().ops.get(adSetId) ?? []

const known = new Map<string, ReturnType<typeof createBatches>>()
onSignOut(() => known.clear())

function createBatches(adSetId: string) {
  const stored = () => slotOf('org', batchesKeyOf(adSetId))
  return derive([{ getState: stored, subscribe: slots.subscribe }, useUnsavedOps], () =>
    applyBatchOps(parseBatches(stored().value), unsavedOf(adSetId)),
  )
}

/** Returns the batches recently published into an ad set, newest first. */
export function batchesNow(adSetId: string) {
  const batches = known.get(adSetId) ?? createBatches(adSetId)
  known.set(adSetId, batches)
  return batches.getSnapshot()
}

/** Returns the outcome of the last attempt to publish a row. */
export const outcomeOf = (adSetId: string, rowId: string) =>
  batchesNow(adSetId)
    .flatMap(({ ads }) => ads)
    .find(({ id }) => id === rowId)

/** Remembers the outcomes of ads and saves them as soon as possible. */
export async function noteOutcomes(
  adSetId: string,
  ops: readonly BatchOp[],
  retries = BATCH_RETRIES_MAX,
) {
  if (ops.length > 0) {
    useUnsavedOps.setState(({ ops: held }) => ({
      ops: new Map(held).set(adSetId, [...unsavedOf(adSetId), ...ops]),
    }))
  }
  try {
    await store(adSetId, (batches) => batches)
    useUnsavedOps.setState({ error: null })
  } catch (error) {
    if (isAbortError(error)) return
    if (retries === 0) {
      useUnsavedOps.setState({ error: errorMessage(error) })
      return
    }
    clearTimeout(retry)
    retry = setTimeout(() => void saveBatchesNow(retries - 1), RETRY_AFTER_MS)
  }
}

/** Retries saving the outcomes that the server does not have yet, for all ad sets. */
export const saveBatchesNow = (retries = 0) =>
  Promise.all(
    [...useUnsavedOps.getState().ops].flatMap(([adSetId, ops]) =>
      ops.length > 0 ? [noteOutcomes(adSetId, [], retries)] : [],
    ),
  )

/**
 * Reserves a row for this window, so that no other window publishes it too. Returns false if the
 * row has already been published or is being published.
 */
export async function reserve(adSetId: string, batch: Omit<PublishBatch, 'ads'>, ad: PublishedAd) {
  ownBatchIds.add(batch.id)
  let isFree = true
  await store(adSetId, (batches) => {
    // The change is applied again if another member has written in between. This window's own entry
    // may already be in the list then.
    const others = batches.filter(({ id }) => id !== batch.id)
    isFree = !isTaken(others, ad.id, serverTime())
    if (!isFree) return batches
    // Removes the row's failed attempts, even those whose timestamps are later because another
    // clock is ahead.
    const failed = batches.map(({ id }) => ({ kind: 'remove', batchId: id, adId: ad.id }) as const)
    return applyBatchOps(batches, [...failed, { kind: 'put', batch, ad }])
  })
  return isFree
}

/** Writes the batches of an ad set, including everything that is not saved yet. */
async function store(
  adSetId: string,
  change: (batches: readonly PublishBatch[]) => readonly PublishBatch[],
) {
  const key = batchesKeyOf(adSetId)
  let carried: readonly BatchOp[] = []
  if (!key) {
    change(batchesNow(adSetId))
    return
  }
  await updateState('org', key, (value) => {
    carried = unsavedOf(adSetId)
    const batches = change(applyBatchOps(parseBatches(value), carried))
    const running = batches.filter((batch) => isRunning(batch, serverTime()))
    return serializeBatches(batches, new Set(running.map(({ id }) => id)))
  })
  useUnsavedOps.setState(({ ops }) => ({
    ops: new Map(ops).set(
      adSetId,
      unsavedOf(adSetId).filter((op) => !carried.includes(op)),
    ),
  }))
}

/** Reads the batches again, because other members change them too. */
export async function readBatchesOf(adSetId: string) {
  const key = batchesKeyOf(adSetId)
  if (key) await slots.prefetch('org', [key], true)
}
