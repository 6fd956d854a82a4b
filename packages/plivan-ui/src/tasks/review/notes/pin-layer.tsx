import type { PanelCard } from '../panel/panel-model.ts'
import { resultName } from '../panel/result-words.ts'
import { REVIEW_COPY } from '../review-copy.ts'
import { dropHeld } from '../verdicts/held-approvals.ts'
import { reviewDesk } from '../verdicts/review-desk.ts'
import { NoteField } from './note-field.tsx'
import { Pins } from './pin.tsx'
import { type Point, pressedPoint } from './pressed-point.ts'
import { useResultNotes } from './use-result-notes.ts'

interface PinLayerProps {
  chatId: string
  card: PanelCard
  takesPins: boolean
  /** The place of a note whose text is still being typed. */
  placed: Point | null
  onPlace: (at: Point | null) => void
}

/** A layer over a full-screen picture. A press on it pins a note to the picture. */
export function PinLayer({ chatId, card, takesPins, placed, onPlace }: PinLayerProps) {
  const { variant, ticket } = card
  const { pins, pending } = useResultNotes(variant, ticket)
  return (
    <>
      {takesPins && (
        <button
          type="button"
          aria-label={REVIEW_COPY.pointAt(resultName(variant))}
          onClick={(event) => {
            dropHeld(reviewDesk(chatId), [variant.id])
            onPlace(pressedPoint(event, event.currentTarget))
          }}
          className="absolute inset-0 cursor-crosshair rounded-[inherit] -outline-offset-2"
        />
      )}
      <Pins pins={pins} pending={placed ?? pending} />
      {placed && <NoteField {...{ ticket, variant }} at={placed} onEnd={() => onPlace(null)} />}
    </>
  )
}
