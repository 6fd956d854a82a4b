import type { Ticket } from '@plivan/contract/records/ticket.ts'
import { VARIANT_PIN_TEXT_MAX, type Variant } from '@plivan/contract/records/variant.ts'
import { useEffect, useRef } from 'react'
import { NoteComposer } from '../../../kit/fields/note-composer.tsx'
import { writeOn } from '../../../kit/fields/write-on.ts'
import { Popover, PopoverAnchor, PopoverContent } from '../../../kit/layers/popover.tsx'
import { REVIEW_COPY } from '../review-copy.ts'
import { keepNote } from './keep-note.ts'
import { useNoteWords } from './note-words.ts'
import type { Point } from './pressed-point.ts'

const COPY = REVIEW_COPY.notes

interface NoteFieldProps {
  ticket: Ticket
  variant: Variant
  at: Point
  onEnd: () => void
}

/** Takes the words of a pin beside it. They stay when the pin is moved. */
export function NoteField({ ticket, variant, at, onEnd }: NoteFieldProps) {
  const [text, changeText] = useNoteWords(variant.id)
  const setText = (words: string) => changeText(() => words)
  const { version, step } = variant
  const { x, y } = at
  const field = useRef<HTMLTextAreaElement>(null)
  // The press that moves the pin takes the focus to the picture.
  useEffect(() => writeOn(field.current), [at])

  function end() {
    setText('')
    onEnd()
  }

  function pin() {
    const isKept = keepNote(ticket, variant, {
      x,
      y,
      text: text.trim(),
      version,
      step,
      at: new Date().toISOString(),
    })
    if (isKept) end()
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
          ref={field}
          aria-label={COPY.label}
          placeholder={COPY.label}
          hint={COPY.hint}
          value={text}
          maxLength={VARIANT_PIN_TEXT_MAX}
          onValueChange={setText}
          onSend={pin}
          onDrop={end}
        />
      </PopoverContent>
    </Popover>
  )
}
