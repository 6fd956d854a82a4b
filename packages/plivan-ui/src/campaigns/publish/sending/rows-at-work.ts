import { useNow } from '../../../kit/now.ts'
import { withLostPublishes } from '../../state/publish-batches.ts'
import { useBatches } from './batches.ts'
import { usePublishing } from './publish-rows.ts'

/** The rows of an ad set that are being published by this window, and by others. */
export function useRowsAtWork(adSetId: string) {
  const here = usePublishing(({ left }) => left.get(adSetId)) ?? []
  const { batches } = useBatches(adSetId)
  const running = withLostPublishes(batches, useNow()).flatMap(({ ads }) =>
    ads.flatMap(({ id, status }) => (status === 'publishing' ? [id] : [])),
  )
  return { here, elsewhere: running.filter((id) => !here.includes(id)) }
}
