import { useCallback, useEffect } from 'react'
import { useReadOnReturn } from '../../../core/reads/use-read-on-return.ts'
import { serverTime } from '../../../core/transport/server-clock.ts'
import { useNow } from '../../../kit/watch/now.ts'
import { campaigns, useCampaigns } from '../../entry/campaigns.ts'
import type { CampaignsData } from '../../state/campaigns-data.ts'
import { withLostPublishes } from '../../state/publish-batches.ts'
import { useRowsSentElsewhere } from '../card/use-rows-sent-elsewhere.ts'
import { publishedRows, stillNew } from './published-rows.ts'

/** How often to check on ads that another window is publishing, or was publishing when it closed. */
const LOOK_EVERY_MS = 15_000

/** Returns the ads recently published into an ad set and not cleared yet. */
export function useJustPublished(data: CampaignsData, adSetId: string) {
  const { justPublished } = useCampaigns()
  const now = useNow()
  const isOpen = useRowsSentElsewhere().size > 0

  const read = useCallback(() => void campaigns().loadJustPublished(adSetId), [adSetId])
  useEffect(read, [read])
  useReadOnReturn(read)
  useEffect(() => {
    if (!isOpen) return undefined
    const look = setInterval(read, LOOK_EVERY_MS)
    return () => clearInterval(look)
  }, [read, isOpen])

  const shown = justPublished.filter((batch) => batch.adsetId === adSetId)
  const time = serverTime(now)
  return stillNew(publishedRows(withLostPublishes(shown, time), data), time)
}
