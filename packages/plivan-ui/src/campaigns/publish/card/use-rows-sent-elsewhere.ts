import { localTime } from '../../../core/transport/server-clock.ts'
import { useNow } from '../../../kit/watch/now.ts'
import { useCampaigns } from '../../entry/campaigns.ts'
import { lostAt } from '../../state/publish-batches.ts'

/**
 * Returns the rows that other windows are publishing. Each has the time from which it can be
 * published again if its window was closed.
 */
export function useRowsSentElsewhere() {
  const { running, publishing } = useCampaigns()
  const now = useNow()
  const sent = running.flatMap((batch) => {
    const freeAt = localTime(lostAt(batch))
    if (now > freeAt) return []
    return batch.ads.flatMap(({ id, status }) =>
      status === 'publishing' && !publishing.includes(id) ? [[id, freeAt] as const] : [],
    )
  })
  return new Map(sent)
}
