import { useState } from 'react'
import { campaigns } from '../../../campaigns/entry/campaigns.ts'
import type { ActionNotDone } from '../../../core/actions/action-result.ts'
import { untilSignOut } from '../../../core/until-sign-out.ts'
import { useMountedRef } from '../../../kit/watch/mounted-ref.ts'
import { showResult } from '../../../work/answers/show-result.ts'
import { missionsCopy } from '../missions-copy.ts'

const COPY = missionsCopy.ads
const SOURCE = 'mission_campaign'

type Campaigns = ReturnType<typeof campaigns>
type CampaignInput = Parameters<Campaigns['addCampaign']>[0]

export interface MadeCampaign {
  campaignId: string
  adsetId: string | null
  /** The route of the campaign's page. */
  route?: string
}

/**
 * Creates the campaign and keeps the outcome. `onMade` is called even after the mission has closed.
 */
export function useMakeCampaign(onMade: (made: MadeCampaign) => void) {
  const [made, setMade] = useState<MadeCampaign>()
  const [refused, setRefused] = useState<{ input: CampaignInput; result: ActionNotDone }>()
  const isShown = useMountedRef()

  /** Throws if no campaign was made, as the mission's steps expect. */
  async function make(input: CampaignInput | undefined) {
    setRefused(undefined)
    if (!input) throw new Error(COPY.refused)
    const result = await untilSignOut(campaigns().addCampaign(input))
    if (result.ok) {
      setMade(result)
      onMade(result)
    } else setRefused({ input, result })
    // If the mission has been closed, the page shows the outcome instead.
    if (!isShown.current) tell(input, result)
    if (!result.ok) throw 'error' in result ? result.error : new Error(COPY.beingMade)
  }

  return {
    made,
    make,
    /** Why this campaign was not made, or undefined once the choices have changed. */
    refusalOf: (input: CampaignInput | undefined) =>
      refused && JSON.stringify(refused.input) === JSON.stringify(input)
        ? refused.result
        : undefined,
    /** Keeps a campaign that waits for approval, so that it can still be made from Campaigns. */
    leave: () => {
      if (refused?.result.why === 'held') tell(refused.input, refused.result)
    },
  }
}

const tell = (input: CampaignInput, result: Awaited<ReturnType<Campaigns['addCampaign']>>) =>
  showResult(result, SOURCE, {
    what: COPY.what(input.name),
    again: () => campaigns().addCampaign(input),
  })
