import type { Ticket } from '@plivan/contract/records/ticket.ts'
import type { Variant } from '@plivan/contract/records/variant.ts'
import { useMemo } from 'react'
import { useTaskMock, useTaskMockStore } from '../../../work/record/task-mock-store.ts'
import { isPinnable, pictureNotes } from './picture-notes.ts'
import { pinsOf } from './shown-pins.ts'

/**
 * The notes on a result, unsent ones last, and whether the operator is pointing at it or changing
 * it now.
 */
export function useResultNotes(variant: Variant, ticket: Ticket) {
  const { id } = variant
  const { notes, pins } = useTaskMock(ticket.id)
  const pending = useTaskMockStore(({ draft }) => (draft?.variantId === id ? draft : null))
  const isEdited = useTaskMockStore(({ editing }) => editing?.variantId === id)
  return useMemo(() => {
    const waiting = pictureNotes(notes[id], variant, ticket)
    const sent = pinsOf(variant, pins[id])
    return {
      waiting,
      /** The number of the first unsent note. */
      from: sent.length + 1,
      pins: [...sent, ...waiting],
      pending,
      isEdited,
      takesPins: isPinnable(variant, ticket),
    }
  }, [id, notes, pins, variant, ticket, pending, isEdited])
}
