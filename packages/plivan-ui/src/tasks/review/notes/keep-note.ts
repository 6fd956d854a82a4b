import type { Ticket } from '@plivan/contract/records/ticket.ts'
import type { Variant } from '@plivan/contract/records/variant.ts'
import { showFailure } from '../../../work/answers/show-result.ts'
import { addNote } from '../../../work/record/task-changes.ts'
import { taskMockNow } from '../../../work/record/task-mock-store.ts'
import type { TaskPin } from '../../../work/record/task-record.ts'
import { notesRefusal, pictureNotes } from './picture-notes.ts'

/**
 * Saves a note on a result until it is sent. If it could not be sent with the others, shows an
 * error and returns false.
 */
export function keepNote(ticket: Ticket, variant: Variant, note: TaskPin) {
  const waiting = pictureNotes(taskMockNow(ticket.id).notes[variant.id], variant, ticket)
  const refusal = notesRefusal([...waiting, note])
  if (refusal) showFailure(refusal, 'ticket_pin_note_refused')
  else addNote(ticket.id, variant.id, note)
  return refusal === null
}
