import type { TicketSummary } from '@plivan/contract/records/ticket.ts'
import { useEffect, useMemo } from 'react'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { summaryOfSnapshot } from '../../core/store/summary-of-snapshot.ts'

/** All that is known of a ticket, as its card. Reads the whole ticket when nobody has yet. */
export function useTicketRead(id: string | null): TicketSummary | null {
  const card = usePlivan(({ tickets }) => (id === null ? undefined : tickets[id]))
  const snapshot = usePlivan(({ snapshots }) => (id === null ? undefined : snapshots[id]))
  useEffect(() => {
    if (id !== null && !snapshot) void usePlivan.getState().readTicketOnce(id)
  }, [id, card, snapshot])
  return useMemo(() => {
    if (!snapshot) return card ?? null
    return card ? { ...card, variants: snapshot.ticket.variants } : summaryOfSnapshot(snapshot)
  }, [card, snapshot])
}
