import { offAbove } from '../../rows/publish-words.ts'
import { audienceWords } from '../../rows/words.ts'
import type { CampaignsData } from '../../state/campaigns-data.ts'
import { ARRANGE_COPY } from '../arrange-copy.ts'

const COPY = ARRANGE_COPY.switch

interface TurnOnWordsProps {
  data: CampaignsData
  adSetId: string
  /** The number of ads to turn on. */
  ads: number
}

/**
 * Describes what the ads will spend and who will see them, or why they will not spend anything yet.
 */
export function TurnOnWords({ data, adSetId, ads }: TurnOnWordsProps) {
  const above = offAbove(data, adSetId)
  const adSet = data.adSets.find(({ id }) => id === adSetId)
  return (
    <>
      {ads === 1 ? COPY.onSub : COPY.allSub}
      {adSet && ` ${COPY.audience(audienceWords(adSet.targeting))}`}
      {(above.campaign || above.adSet) && (
        <span className="mt-2 block text-amber-text">{COPY.offAbove(above, ads)}</span>
      )}
    </>
  )
}
