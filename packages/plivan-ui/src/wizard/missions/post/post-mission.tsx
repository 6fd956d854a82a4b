import { useState } from 'react'
import { useMockClock } from '../../../data/entry/page-clock.ts'
import { SHELL_COPY } from '../../../frame/shell-copy.ts'
import { useOrganization } from '../../../frame/use-organization.ts'
import { Badge } from '../../../kit/look/badge.tsx'
import { CreativePreview } from '../frame/creative-preview.tsx'
import { CreativeStep } from '../frame/creative-step.tsx'
import { useMissionCreatives } from '../frame/mission-creatives.ts'
import { MissionShell } from '../frame/mission-shell.tsx'
import type { MissionStep } from '../frame/mission-step.ts'
import type { MissionViewProps } from '../frame/mission-view.ts'
import { RenderTile } from '../frame/render-tile.tsx'
import { DoneView, MissionListRow } from '../frame/result.tsx'
import { SlotList } from '../frame/slot-list.tsx'
import { StepForm } from '../frame/step-form.tsx'
import { Summary } from '../frame/summary.tsx'
import { missionDefinition, presetStep } from '../mission-definition.ts'
import { missionsCopy } from '../missions-copy.ts'
import { CaptionStep } from './caption-step.tsx'
import { draftedCaption } from './draft-caption.ts'
import {
  channelsText,
  isRightAway,
  openingPost,
  postCard,
  postSlots,
  slotWhen,
} from './post-state.ts'

const { post: COPY, frame: FRAME } = missionsCopy

/** How long the step pretends to schedule. The calendar gets the post when the mission ends. */
const SCHEDULING_MS = 1200

/** Plans a post with a finished creative. */
export function PostMission({ preset, onClose, onFinish }: MissionViewProps) {
  const now = useMockClock((clock) => clock.now)
  const organization = useOrganization()
  const creatives = useMissionCreatives(preset)
  const [state, setState] = useState(() => openingPost('', now))

  const creative = creatives.list.find(({ id }) => id === state.creativeId) ?? creatives.opening
  const caption =
    state.caption || (creative ? draftedCaption(creative, organizationName(organization)) : '')
  const channels = channelsText(state)

  const side = (step: number) => (
    <Summary
      title={COPY.side}
      preview={creative && <CreativePreview creative={creative} />}
      rows={[
        { label: COPY.rows.creative, value: creative?.title ?? '-' },
        { label: COPY.rows.channels, value: channels || COPY.pickOne, dim: step < 2 },
        { label: COPY.rows.when, value: slotWhen(state.slot), dim: step < 3 },
      ]}
      note={COPY.note}
      foot={step === 3 ? COPY.footLast : COPY.foot}
    />
  )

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
      primary: FRAME.continue,
      valid: creative !== undefined,
    },
    {
      main: <CaptionStep state={state} onChange={setState} caption={caption} />,
      side: side(2),
      primary: COPY.looksGood,
      valid: state.channels.length > 0,
    },
    {
      main: (
        <StepForm title={COPY.whenTitle}>
          <SlotList
            label={COPY.whenTitle}
            slots={postSlots(now)}
            value={state.slot}
            onChange={(slot) => setState({ ...state, slot })}
          />
        </StepForm>
      ),
      side: side(3),
      primary: COPY.schedule,
      work: { title: COPY.scheduling, sub: COPY.schedulingSub(channels), ms: SCHEDULING_MS },
      done: creative && (
        <DoneView
          title={COPY.scheduledFor(isRightAway(state.slot) ? COPY.rightNow : slotWhen(state.slot))}
          sub={`${creative.title} · ${channels}`}
        >
          <div>
            <MissionListRow
              leading={<RenderTile creative={creative} />}
              title={creative.title}
              sub={caption.split('\n', 1)[0]}
              right={<Badge tone="green">{COPY.scheduledBadge}</Badge>}
            />
          </div>
        </DoneView>
      ),
      doneLabel: FRAME.done,
    },
  ]

  return (
    <MissionShell
      {...missionDefinition('post')}
      steps={steps}
      initialStep={presetStep(preset)}
      onClose={onClose}
      onFinish={(again) => onFinish(creative && postCard(state, creative), again)}
    />
  )
}

/** A shop without a name is shown under the app's name, which must not become its hashtag. */
const organizationName = ({ name }: ReturnType<typeof useOrganization>) =>
  name === SHELL_COPY.product ? '' : name
