import { useState } from 'react'
import { useMetaAudiences } from '../../../campaigns/entry/audiences.ts'
import { useCampaigns } from '../../../campaigns/entry/campaigns.ts'
import { useCostPerOrder } from '../../../campaigns/entry/cost-per-order.ts'
import { CreativeStep } from '../frame/creative-step.tsx'
import { useMissionCreatives } from '../frame/mission-creatives.ts'
import { MissionShell } from '../frame/mission-shell.tsx'
import type { MissionStep } from '../frame/mission-step.ts'
import type { MissionViewProps } from '../frame/mission-view.ts'
import { missionDefinition, presetStep } from '../mission-definition.ts'
import { missionsCopy } from '../missions-copy.ts'
import {
  adsCard,
  budgetDollars,
  campaignInput,
  campaignName,
  estimateInput,
  OPENING_ADS,
} from './ads-state.ts'
import { AdsSummary } from './ads-summary.tsx'
import { BudgetStep } from './budget-step.tsx'
import { CampaignRefusal } from './campaign-refusal.tsx'
import { NewCampaignView } from './new-campaign-view.tsx'
import { PeopleStep } from './people-step.tsx'
import { ReachEstimateLine } from './reach-estimate-line.tsx'
import { useMakeCampaign } from './use-make-campaign.ts'
import { useReachEstimate } from './use-reach-estimate.ts'

const COPY = missionsCopy.ads

/** Creates a Meta campaign for a finished creative. The creative then waits to be published. */
export function AdsMission({ preset, onClose, onFinish }: MissionViewProps) {
  const [chosen, setState] = useState(OPENING_ADS)
  const creatives = useMissionCreatives(preset)
  const audiences = useMetaAudiences()
  const { data } = useCampaigns()
  const costs = useCostPerOrder()

  const creative = creatives.list.find(({ id }) => id === chosen.creativeId) ?? creatives.opening
  const audience = audiences.usable.find(({ id }) => id === chosen.audienceId)
  // The chosen audience may have been deleted in the meantime.
  const state = { ...chosen, audienceId: audience?.id }
  const estimate = useReachEstimate(estimateInput(state))
  const dailyBudget = budgetDollars(state)

  const { made, make, refusalOf, leave } = useMakeCampaign((campaign) => {
    if (creative) preset.onDone?.(adsCard(state, creative, campaign))
  })
  const groupId = data?.campaigns.find(({ id }) => id === preset.campaignId)?.groupId
  const input = creative && campaignInput(state, creative, groupId)
  const refusal = refusalOf(input)

  const finish = (again: boolean) =>
    onFinish(creative && made && adsCard(state, creative, made), again)

  const definition = missionDefinition('ads')
  const reach = (
    <ReachEstimateLine state={estimate} cost={creative ? costs.ofRender(creative.id) : null} />
  )
  const side = (step: number) => <AdsSummary {...{ state, creative, audiences, step }} />

  const steps: MissionStep[] = [
    {
      main: (
        <CreativeStep
          title={COPY.which}
          creatives={creatives}
          chosenId={creative?.id}
          onChoose={(creativeId) => setState({ ...state, creativeId })}
        />
      ),
      side: side(1),
      primary: COPY.toPeople,
      valid: creative !== undefined,
    },
    {
      main: <PeopleStep state={state} onChange={setState} audiences={audiences} foot={reach} />,
      side: side(2),
      primary: COPY.toBudget,
      valid: state.places.length > 0,
    },
    {
      main: (
        <BudgetStep
          state={state}
          onChange={(budget) => setState({ ...state, budget })}
          notice={
            refusal &&
            creative && (
              <CampaignRefusal refusal={refusal} summary={COPY.what(campaignName(creative))} />
            )
          }
          foot={reach}
        />
      ),
      side: side(3),
      primary: COPY.make,
      valid: input !== undefined,
      work: { title: COPY.making, sub: COPY.makingSub, run: () => make(input) },
      done: made && creative && (
        <NewCampaignView
          made={made}
          creative={creative}
          budget={dailyBudget ?? 0}
          onLeave={() => finish(false)}
        />
      ),
      doneLabel: missionsCopy.frame.done,
      // Pressing the button again would create a second campaign.
      locked: made !== undefined,
    },
  ]

  return (
    <MissionShell
      {...definition}
      names={[COPY.rows.creative[creative?.kind ?? 'video'], ...definition.names.slice(1)]}
      steps={steps}
      initialStep={presetStep(preset)}
      onFinish={finish}
      onClose={(via) => {
        leave()
        onClose(via)
      }}
      // The step itself shows why it failed.
      failed={() => ''}
    />
  )
}
