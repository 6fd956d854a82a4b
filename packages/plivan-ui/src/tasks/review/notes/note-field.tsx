import type { Ticket } from '@plivan/contract/records/ticket.ts'
import { VARIANT_PIN_TEXT_MAX, type Variant } from '@plivan/contract/records/variant.ts'
import { useEffect, useEffectEvent, useRef } from 'react'
import { focusFieldEnd } from '../../../kit/fields/focus-field-end.ts'
import { NoteComposer } from '../../../kit/fields/note-composer.tsx'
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

/**
 * The text field next to a pin. Moving the pin keeps the text, and leaving the field turns it into
 * a note.
 */
export function NoteField({ ticket, variant, at, onEnd }: NoteFieldProps) {
  const [text, changeText] = useNoteWords(variant.id)
  const setText = (words: string) => changeText(() => words)
  const { version, step } = variant
  const { x, y } = at
  const field = useRef<HTMLTextAreaElement>(null)
  // The press that moves the pin focuses the picture, so the field takes the focus back.
  useEffect(() => focusFieldEnd(field.current), [at])

  /**
   * Turns the text into a note. Returns false if the note was refused, and leaves the text in the
   * field.
   */
  function keep() {
    let isKept = true
    changeText((words) => {
      const note = { x, y, text: words.trim(), version, step, at: new Date().toISOString() }
      isKept = note.text === '' || keepNote(ticket, variant, note)
      return isKept ? '' : words
    })
    return isKept
  }
  // Text without a pin would be invisible, and the result could be approved in spite of it.
  const keepOnLeaving = useEffectEvent(() => void keep())
  useEffect(() => {
    const leave = () => keepOnLeaving()
    addEventListener('beforeunload', leave)
    return () => {
      removeEventListener('beforeunload', leave)
      leave()
    }
  }, [])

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
        // A press outside the field moves the pin and must not close the field.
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
          onSend={() => keep() && onEnd()}
          onLeave={onEnd}
        />
      </PopoverContent>
    </Popover>
  )
}
