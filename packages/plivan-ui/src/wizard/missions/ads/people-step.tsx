import type { ReactNode } from 'react'
import { Chips } from '../../../kit/fields/chip.tsx'
import { InlineError } from '../../../kit/text/inline-error.tsx'
import { HintChip } from '../frame/hint-chip.tsx'
import { StepForm } from '../frame/step-form.tsx'
import { missionsCopy } from '../missions-copy.ts'
import { AD_PLACES, type AdsState, togglePlace } from './ads-state.ts'
import { AudienceList, type AudienceListProps } from './audience-list.tsx'

const COPY = missionsCopy.ads

interface PeopleStepProps extends Pick<AudienceListProps, 'audiences'> {
  state: AdsState
  onChange: (state: AdsState) => void
  foot: ReactNode
}

/** Asks who sees the ad, and where. */
export const PeopleStep = ({ state, onChange, audiences, foot }: PeopleStepProps) => (
  <StepForm title={COPY.who} sub={COPY.whoSub} foot={foot}>
    <AudienceList
      audiences={audiences}
      chosenId={state.audienceId}
      onChoose={(audience) => onChange({ ...state, audienceId: audience?.id })}
    />
    <div className="flex flex-col gap-2">
      <h4 className="text-13 text-ink-2">{COPY.where}</h4>
      <Chips role="group" aria-label={COPY.where}>
        {AD_PLACES.map((place) => (
          <HintChip
            key={place}
            label={COPY.places[place]}
            selected={state.places.includes(place)}
            onSelect={() => onChange(togglePlace(state, place))}
          />
        ))}
      </Chips>
      {state.places.length === 0 && <InlineError>{COPY.noPlace}</InlineError>}
    </div>
  </StepForm>
)
