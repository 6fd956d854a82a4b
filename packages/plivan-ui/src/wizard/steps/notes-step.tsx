import { charactersLeft } from '../../kit/fields/characters-left.ts'
import { Textarea } from '../../kit/fields/textarea.tsx'
import { NOTES_MAX } from '../brief/draft-issues.ts'
import { StepCard, WhyLine } from '../parts/step-card.tsx'
import { PLIVAN_COPY } from '../plivan-copy.ts'

const { notes: COPY, steps } = PLIVAN_COPY

interface NotesStepProps {
  n: number
  notes: string
  video: boolean
  onNotes: (notes: string) => void
}

export const NotesStep = ({ n, notes, video, onNotes }: NotesStepProps) => (
  <StepCard
    n={n}
    title={
      <>
        {steps.notes} <span className="font-normal text-ink-3">{steps.notesOptional}</span>
      </>
    }
    meta={steps.notesMeta}
  >
    <Textarea
      aria-label={steps.notes}
      placeholder={video ? COPY.placeholderVideo : COPY.placeholder}
      maxLength={NOTES_MAX}
      value={notes}
      onChange={({ currentTarget }) => onNotes(currentTarget.value)}
    />
    {charactersLeft(notes, NOTES_MAX) && (
      <p role="status" className="mt-1.5 text-12 text-ink-3">
        {charactersLeft(notes, NOTES_MAX)}
      </p>
    )}
    {video && <WhyLine>{COPY.lookSound}</WhyLine>}
  </StepCard>
)
