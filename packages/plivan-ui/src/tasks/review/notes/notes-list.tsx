import { Button } from '../../../kit/buttons/button.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { removeNote } from '../../../work/record/task-changes.ts'
import type { TaskPin } from '../../../work/record/task-record.ts'
import { REVIEW_COPY } from '../review-copy.ts'
import { PinBadge } from './pin.tsx'

const COPY = REVIEW_COPY.notes

interface NotesListProps {
  ticketId: string
  variantId: string
  notes: readonly TaskPin[]
  /** The number of the first note. It continues the numbers of the notes that were already sent. */
  from: number
}

/** The unsent notes on a result, each with its number on the picture. */
export const NotesList = ({ ticketId, variantId, notes, from }: NotesListProps) => (
  <ul className="flex flex-col gap-2">
    {notes.map((note, place) => (
      <li key={`${note.at}-${place}`} className="flex items-start gap-2.5 text-13 text-ink-1">
        <PinBadge n={from + place} className="mt-px size-[18px]" />
        <span className="min-w-0 flex-1 wrap-anywhere">{note.text}</span>
        <Button
          variant="ghost"
          size="icon-xs"
          aria-label={COPY.remove(from + place)}
          title={COPY.remove(from + place)}
          onClick={() => removeNote(ticketId, variantId, note)}
          className="-my-1"
        >
          <Icon name="x" />
        </Button>
      </li>
    ))}
  </ul>
)
