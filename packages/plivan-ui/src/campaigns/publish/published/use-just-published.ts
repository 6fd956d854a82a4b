import { useNow } from '../../../kit/watch/now.ts'
import type { CampaignsData } from '../../state/campaigns-data.ts'
import { withLostPublishes } from '../../state/publish-batches.ts'
import { useBatches } from '../sending/batches.ts'
import { useSettled } from '../sending/use-settled.ts'
import { useCleared } from './clear-batches.ts'
import { publishedRows } from './published-rows.ts'

/** What was published into an ad set lately and not put away yet. */
export function useJustPublished({ ads }: CampaignsData, adSetId: string) {
  const { batches, dismissed } = useBatches(adSetId)
  const cleared = useCleared(({ ids }) => ids)
  const now = useNow()
  useSettled(adSetId, batches)
  // Nothing that was put away may show for a moment.
  if (!dismissed) return []
  const shown = batches.filter(({ id }) => !dismissed.includes(id) && !cleared.includes(id))
  return publishedRows(withLostPublishes(shown, now), ads)
}
