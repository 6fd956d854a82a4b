import { OPERATIONS_COPY } from '../../campaigns/operations/operations-copy.ts'
import { refuseWithCode } from '../../campaigns/state/refusals.ts'
import { NOTHING } from '../../core/actions/action-result.ts'
import { useCampaignsStore } from './campaigns-store.ts'

const COPY = OPERATIONS_COPY.deleted

/** Deletes ads, unless one of them is still running. */
export function deleteAds(ids: readonly string[]) {
  const chosen = useCampaignsStore.getState().ads.filter(({ id }) => ids.includes(id))
  if (chosen.length === 0) return { result: NOTHING, deletedIds: [], activeIds: [] }
  const running = chosen.filter(({ status }) => status === 'on')
  if (running.length > 0) {
    const message = COPY.stillRun(running.map(({ name }) => name))
    const activeIds = running.map(({ id }) => id)
    return { result: refuseWithCode('STILL_LIVE', message), deletedIds: [], activeIds }
  }
  const deletedIds = chosen.map(({ id }) => id)
  const isLeft = (adId: string | undefined) => !adId || !deletedIds.includes(adId)
  useCampaignsStore.setState(({ ads, events, batches }) => ({
    ads: ads.filter(({ id }) => isLeft(id)),
    events: events.filter(({ adId }) => isLeft(adId)),
    batches: batches.flatMap((batch) => {
      const left = batch.ads.filter(({ adId }) => isLeft(adId))
      return left.length > 0 ? [{ ...batch, ads: left }] : []
    }),
  }))
  const result = { ok: true, message: COPY.done(deletedIds.length) } as const
  return { result, deletedIds, activeIds: [] }
}
