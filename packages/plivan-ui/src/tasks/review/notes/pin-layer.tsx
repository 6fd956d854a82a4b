import { setPinDraft } from '../../../work/record/task-mock-store.ts'
import type { PanelCard } from '../panel/panel-model.ts'
import { resultName } from '../panel/result-words.ts'
import { REVIEW_COPY } from '../review-copy.ts'
import { NoteField } from './note-field.tsx'
import { Pins } from './pin.tsx'
import { pressedPoint } from './pressed-point.ts'
import { useResultNotes } from './use-result-notes.ts'

/** Lies over a picture that is shown in full. A press pins a note to it. */
export function PinLayer({ card, takesPins }: { card: PanelCard; takesPins: boolean }) {
  const { variant, ticket } = card
  const { pins, pending } = useResultNotes(variant, ticket)
  return (
    <>
      {takesPins && (
        <button
          type="button"
          aria-label={REVIEW_COPY.pointAt(resultName(variant))}
          onClick={(event) =>
            setPinDraft({
              ticketId: ticket.id,
              variantId: variant.id,
              ...pressedPoint(event, event.currentTarget),
            })
          }
          className="absolute inset-0 cursor-crosshair rounded-[inherit] -outline-offset-2"
        />
      )}
      <Pins pins={pins} pending={pending} />
      {pending && <NoteField ticket={ticket} variant={variant} at={pending} />}
    </>
  )
}
