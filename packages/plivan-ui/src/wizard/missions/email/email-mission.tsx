import { useState } from 'react'
import '../../../calendar/entry/calendar.ts'
import { useAdapter, useAdapterSnapshot } from '../../../core/adapters/use-adapter.ts'
import { useOrganization } from '../../../frame/use-organization.ts'
import { Chips } from '../../../kit/fields/chip.tsx'
import { RadioCard, RadioCardGroup } from '../../../kit/fields/radio-card.tsx'
import { Art } from '../frame/art.tsx'
import { HintChip } from '../frame/hint-chip.tsx'
import { MissionShell } from '../frame/mission-shell.tsx'
import type { MissionStep } from '../frame/mission-step.ts'
import type { MissionViewProps } from '../frame/mission-view.ts'
import { DoneView } from '../frame/result.tsx'
import { SlotList } from '../frame/slot-list.tsx'
import { StepForm } from '../frame/step-form.tsx'
import { Summary } from '../frame/summary.tsx'
import { missionDefinition, presetStep } from '../mission-definition.ts'
import { missionsCopy } from '../missions-copy.ts'
import { emailDraft } from './email-draft.ts'
import {
  AUDIENCES,
  audienceSizeOf,
  EMAIL_PURPOSES,
  emailCard,
  emailSlots,
  openingEmail,
} from './email-state.ts'
import { Letter } from './letter.tsx'

const { email: COPY, frame: FRAME } = missionsCopy

/** Plans one email to the shop's customers. */
export function EmailMission({ preset, onClose, onFinish }: MissionViewProps) {
  const { now, tentpoles } = useAdapterSnapshot(useAdapter('calendar'))
  const organization = useOrganization()
  const [opening] = useState(() => openingEmail(now, preset))
  const [state, setState] = useState(opening)

  const draft = emailDraft(state.purpose, {
    brand: organization.loaded ? organization.name : undefined,
    tentpole: tentpoles.find(({ id }) => id === preset.tentpole)?.name,
  })
  const people = COPY.people(state.audience, audienceSizeOf(state.audience))

  const side = (step: number) => (
    <Summary
      title={COPY.side}
      preview={<Art art={draft.art} size="wide" />}
      rows={[
        { label: COPY.rows.purpose, value: state.purpose },
        { label: COPY.rows.audience, value: people },
        { label: COPY.rows.subject, value: draft.subject, dim: step < 2 },
        { label: COPY.rows.when, value: state.when, dim: step < 3 },
      ]}
      foot={COPY.foot}
    />
  )

  const steps: MissionStep[] = [
    {
      main: (
        <StepForm title={COPY.purposeTitle} sub={COPY.purposeSub}>
          <Chips role="group" aria-label={COPY.purposeTitle}>
            {EMAIL_PURPOSES.map((purpose) => (
              <HintChip
                key={purpose}
                label={purpose}
                selected={purpose === state.purpose}
                onSelect={() => setState({ ...state, purpose })}
              />
            ))}
          </Chips>
          <h4 className="text-16 font-semibold">{COPY.audienceTitle}</h4>
          <RadioCardGroup
            aria-label={COPY.audienceTitle}
            value={state.audience}
            onValueChange={(audience) => setState({ ...state, audience })}
            className="-mt-2 gap-2"
          >
            {AUDIENCES.map(({ name, n }) => (
              <RadioCard
                key={name}
                value={name}
                title={name}
                description={COPY.size(n)}
                className="min-h-14 py-2"
              />
            ))}
          </RadioCardGroup>
        </StepForm>
      ),
      side: side(1),
      primary: COPY.toDraft,
    },
    {
      main: (
        <StepForm title={COPY.draftTitle}>
          <Letter draft={draft} />
        </StepForm>
      ),
      side: side(2),
      primary: COPY.toWhen,
    },
    {
      main: (
        <StepForm title={COPY.whenTitle}>
          <SlotList
            label={COPY.whenTitle}
            slots={emailSlots(now, opening.when)}
            value={state.when}
            onChange={(when) => setState({ ...state, when })}
          />
        </StepForm>
      ),
      side: side(3),
      primary: COPY.schedule,
      work: { title: COPY.scheduling, sub: COPY.schedulingSub(people) },
      done: (
        <DoneView title={COPY.ready(state.when)} sub={`${draft.subject} · ${people}`}>
          <Letter draft={draft} />
        </DoneView>
      ),
      doneLabel: FRAME.done,
    },
  ]

  return (
    <MissionShell
      {...missionDefinition('email')}
      steps={steps}
      initialStep={presetStep(preset)}
      onClose={onClose}
      onFinish={(again) => onFinish(emailCard(state, draft, preset.tentpole), again)}
    />
  )
}
