import type { Ticket } from '@plivan/contract/records/ticket.ts'
import { VARIANT_PIN_TEXT_MAX, type Variant } from '@plivan/contract/records/variant.ts'
import { useEffect, useEffectEvent, useRef } from 'react'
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

/** Takes the words of a pin beside it. They stay when the pin is moved, and when it is left. */
export function NoteField({ ticket, variant, at, onEnd }: NoteFieldProps) {
  const [text, changeText] = useNoteWords(variant.id)
  const setText = (words: string) => changeText(() => words)
  const { version, step } = variant
  const { x, y } = at
  const field = useRef<HTMLTextAreaElement>(null)
  // The press that moves the pin takes the focus to the picture.
  useEffect(() => writeOn(field.current), [at])

  /** Tells whether no words are left in the field. */
  function keep() {
    let isKept = true
    changeText((words) => {
      const note = { x, y, text: words.trim(), version, step, at: new Date().toISOString() }
      isKept = note.text === '' || keepNote(ticket, variant, note)
      return isKept ? '' : words
    })
    return isKept
  }
  // Nobody would see words without a pin, and the result would be approved over them.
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
          onSend={() => keep() && onEnd()}
          onLeave={onEnd}
        />
      </PopoverContent>
    </Popover>
  )
}
