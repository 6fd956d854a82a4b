import { useCampaigns } from '../../../campaigns/entry/campaigns.ts'
import { usdShort } from '../../../lib/figures.ts'
import { CreativePreview } from '../frame/creative-preview.tsx'
import type { MissionCreative } from '../frame/mission-creatives.ts'
import { Summary } from '../frame/summary.tsx'
import { missionsCopy } from '../missions-copy.ts'
import { type AdsState, budgetDollars, placesText } from './ads-state.ts'
import type { AudienceListProps } from './audience-list.tsx'

const COPY = missionsCopy.ads

interface AdsSummaryProps extends Pick<AudienceListProps, 'audiences'> {
  state: AdsState
  creative: MissionCreative | undefined
  /** The current step, counted from 1. The choices of later steps are dimmed. */
  step: number
}

export function AdsSummary({ state, creative, audiences, step }: AdsSummaryProps) {
  const { data } = useCampaigns()
  const audience = audiences.usable.find(({ id }) => id === state.audienceId)
  const money = COPY.aDay(usdShort(budgetDollars(state) ?? 0, data?.currency))
  return (
    <Summary
      title={COPY.side}
      preview={creative && <CreativePreview creative={creative} />}
      rows={[
        {
          label: COPY.rows.creative[creative?.kind ?? 'video'],
          value: creative?.title ?? COPY.nothing,
          dim: !creative,
        },
        { label: COPY.rows.people, value: audience?.name ?? COPY.metaAudience, dim: step < 2 },
        { label: COPY.rows.where, value: placesText(state) || COPY.nothing, dim: step < 2 },
        { label: COPY.rows.budget, value: step === 2 ? COPY.next(money) : money, dim: step < 3 },
      ]}
      note={audience && audience.id === audiences.best?.id && COPY.bestNote(audience.name)}
    />
  )
}
