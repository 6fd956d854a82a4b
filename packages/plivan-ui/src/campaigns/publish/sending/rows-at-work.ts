import { useNow } from '../../../kit/watch/now.ts'
import { lostAt, withLostPublishes } from '../../state/publish-batches.ts'
import { useBatches } from './batches.ts'
import { usePublishing } from './publish-rows.ts'

/**
 * The rows of an ad set that are being published by this window, and by others. Of the latter it
 * tells when they are free again at the latest, should their window have closed.
 */
export function useRowsAtWork(adSetId: string) {
  const here = usePublishing(({ left }) => left.get(adSetId)) ?? []
  const { batches } = useBatches(adSetId)
  const running = withLostPublishes(batches, useNow()).flatMap((batch) =>
    batch.ads.flatMap(({ id, status }) =>
      status === 'publishing' && !here.includes(id) ? [[id, lostAt(batch)] as const] : [],
    ),
  )
  return { here, elsewhere: new Map(running) }
}
