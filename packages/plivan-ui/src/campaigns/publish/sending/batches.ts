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

/** The batches that this window has made. */
export const ownPresses = new Set<string>()
onSignOut(() => ownPresses.clear())

/** How often and after what time a failed write is tried again by itself. */
const BATCH_RETRIES_MAX = 5
const RETRY_AFTER_MS = 4000

interface Unsaved {
  /** By the ad set. */
  ops: ReadonlyMap<string, readonly BatchOp[]>
  /** Why they could not be stored, once it is no longer tried by itself. */
  error: string | null
}

/** What became of ads, as long as the server has not stored it. The page shows it all the same. */
export const useUnsavedOps = create<Unsaved>(() => ({ ops: new Map(), error: null }))

let retry: ReturnType<typeof setTimeout> | undefined
onSignOut(() => {
  clearTimeout(retry)
  useUnsavedOps.setState(useUnsavedOps.getInitialState())
})

const slots = getStateStore()
/** An ad set whose id cannot name a slot is remembered by this window alone. */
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

/** What was published into an ad set lately, the newest first. */
export function batchesNow(adSetId: string) {
  const batches = known.get(adSetId) ?? createBatches(adSetId)
  known.set(adSetId, batches)
  return batches.getSnapshot()
}

/** What became of a row when it was published last. */
export const outcomeOf = (adSetId: string, rowId: string) =>
  batchesNow(adSetId)
    .flatMap(({ ads }) => ads)
    .find(({ id }) => id === rowId)

/** Remembers what became of ads, and stores it as soon as that works. */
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

/** Tries again to store what became of ads, in whichever ad sets. */
export const saveBatchesNow = (retries = 0) =>
  Promise.all(
    [...useUnsavedOps.getState().ops].flatMap(([adSetId, ops]) =>
      ops.length > 0 ? [noteOutcomes(adSetId, [], retries)] : [],
    ),
  )

/**
 * Keeps a row for this window, so that no other one publishes it too. Returns false when somebody
 * has published the row already or is doing so now.
 */
export async function reserve(adSetId: string, batch: Omit<PublishBatch, 'ads'>, ad: PublishedAd) {
  ownPresses.add(batch.id)
  let isFree = true
  await store(adSetId, (batches) => {
    // Its own note is there already when somebody has written beside it meanwhile.
    const others = batches.filter(({ id }) => id !== batch.id)
    isFree = !isTaken(others, ad.id, serverTime())
    if (!isFree) return batches
    // Its failed tries make way, also those of a press that counts as a later one.
    const failed = batches.map(({ id }) => ({ kind: 'remove', batchId: id, adId: ad.id }) as const)
    return applyBatchOps(batches, [...failed, { kind: 'put', batch, ad }])
  })
  return isFree
}

/** Writes the batches of an ad set with everything that is not stored yet. */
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

/** Reads the batches again, which other members change too. */
export async function readBatchesOf(adSetId: string) {
  const key = batchesKeyOf(adSetId)
  if (key) await slots.prefetch('org', [key], true)
}
