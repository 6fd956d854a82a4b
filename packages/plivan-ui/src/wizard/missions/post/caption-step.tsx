import { Chips } from '../../../kit/fields/chip.tsx'
import { Field } from '../../../kit/fields/field.tsx'
import { Textarea } from '../../../kit/fields/textarea.tsx'
import { AiNote } from '../../../kit/text/note.tsx'
import { HintChip } from '../frame/hint-chip.tsx'
import { StepForm } from '../frame/step-form.tsx'
import { missionsCopy } from '../missions-copy.ts'
import { POST_CHANNELS, type PostState, toggleChannel } from './post-state.ts'

const COPY = missionsCopy.post

interface CaptionStepProps {
  state: PostState
  onChange: (state: PostState) => void
  /** The operator's own caption, or else the proposed one. */
  caption: string
}

/** Asks for the post's channels and its caption. */
export const CaptionStep = ({ state, onChange, caption }: CaptionStepProps) => (
  <StepForm title={COPY.caption} sub={COPY.captionSub}>
    <Chips role="group" aria-label={COPY.channels}>
      {POST_CHANNELS.map((channel) => (
        <HintChip
          key={channel}
          label={channel}
          selected={state.channels.includes(channel)}
          onSelect={() => onChange(toggleChannel(state, channel))}
        />
      ))}
    </Chips>
    <Field label={COPY.captionLabel} htmlFor="mission-caption">
      <Textarea
        id="mission-caption"
        rows={7}
        value={caption}
        onChange={({ target }) => onChange({ ...state, caption: target.value })}
      />
    </Field>
    <AiNote size="sm">{COPY.why}</AiNote>
  </StepForm>
)
