import { VARIANT_PIN_TEXT_MAX, type Variant } from '@plivan/contract/records/variant.ts'
import { useState } from 'react'
import { NoteComposer } from '../../../kit/fields/note-composer.tsx'
import { Popover, PopoverAnchor, PopoverContent } from '../../../kit/layers/popover.tsx'
import { addNote } from '../../../work/record/task-changes.ts'
import { setPinDraft } from '../../../work/record/task-mock-store.ts'
import { REVIEW_COPY } from '../review-copy.ts'
import type { Point } from './pin-picture.tsx'

const COPY = REVIEW_COPY.notes

/** Takes the words of a pin beside it. They stay when the pin is moved. */
export function NoteField({ variant, at }: { variant: Variant; at: Point }) {
  const [text, setText] = useState('')
  const { id, ticketId, version, step } = variant
  const { x, y } = at

  function pin() {
    const note = { x, y, text: text.trim(), version, step, at: new Date().toISOString() }
    addNote(ticketId, id, note)
  }

  return (
    <Popover open>
      <PopoverAnchor
        className="pointer-events-none absolute size-0"
        style={{ left: `${x}%`, top: `${y}%` }}
      />
      <PopoverContent
        padding="none"
        shield={false}
        side="bottom"
        align="start"
        sideOffset={12}
        alignOffset={12}
        className="w-74"
        // A press beside the field moves the pin.
        onInteractOutside={(event) => event.preventDefault()}
      >
        <NoteComposer
          aria-label={COPY.label}
          placeholder={COPY.label}
          hint={COPY.hint}
          value={text}
          maxLength={VARIANT_PIN_TEXT_MAX}
          onValueChange={setText}
          onSend={pin}
          onDrop={() => setPinDraft(null)}
        />
      </PopoverContent>
    </Popover>
  )
}
