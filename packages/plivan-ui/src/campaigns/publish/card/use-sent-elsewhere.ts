import { useNow } from '../../../kit/watch/now.ts'
import { useCampaigns } from '../../entry/campaigns.ts'
import { lostAt } from '../../state/publish-batches.ts'

/**
 * The rows that other windows are publishing, each with the time at which it is free again at the
 * latest, should its window have closed.
 */
export function useSentElsewhere() {
  const { running, publishing } = useCampaigns()
  const now = useNow()
  return new Map(
    running.flatMap((batch) =>
      batch.ads.flatMap(({ id, status }) =>
        status === 'publishing' && !publishing.includes(id) && now <= lostAt(batch)
          ? [[id, lostAt(batch)] as const]
          : [],
      ),
    ),
  )
}
