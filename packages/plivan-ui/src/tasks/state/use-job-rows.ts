import type { Ticket, TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import { useEffect, useRef, useState } from 'react'
import { useShallow } from 'zustand/react/shallow'
import { shallow } from 'zustand/shallow'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { allCards, useArchivedStore } from '../../work/archive/archived-chats.ts'
import { type JobRow, jobRows } from '../../work/reading/job-rows.ts'

/** The jobs of a chat. A row stays the same object while nothing in it changed. */
export function useJobRows(parent: Ticket): JobRow[] {
  const archived = useArchivedStore(({ rows }) => rows)
  const held = useRef<JobRow[]>([])
  return usePlivan(
    useShallow(({ tickets, snapshots }) => {
      held.current = jobRows(parent, allCards(tickets, archived), snapshots).map(
        (row) => held.current.find((before) => isSame(before, row)) ?? row,
      )
      return held.current
    }),
  )
}

const isSame = (a: JobRow, b: JobRow) =>
  a.ticket === b.ticket && a.state === b.state && shallow(a.job, b.job)

/** The snapshots of a chat's jobs, by ticket id, and whether more are being loaded. */
export function useSheetSnapshots(rows: readonly JobRow[]) {
  const isReading = useLoadJobSnapshots(rows)
  const jobs = usePlivan(
    useShallow(({ snapshots }) =>
      Object.fromEntries(
        idsOf(rows).flatMap((id): [string, TicketSnapshot][] => {
          const snapshot = snapshots[id]
          return snapshot ? [[id, snapshot]] : []
        }),
      ),
    ),
  )
  return { jobs, isReading }
}

/**
 * Loads the missing snapshots, and returns whether any are still loading. Does not wait for
 * snapshots that cannot be loaded.
 */
function useLoadJobSnapshots(rows: readonly JobRow[]) {
  const [tried, setTried] = useState('')
  const missing = usePlivan(({ snapshots }) =>
    idsOf(rows)
      .filter((id) => !(id in snapshots))
      .join(),
  )
  useEffect(() => {
    const { readTicketOnce } = usePlivan.getState()
    const reads = missing.split(',').filter(Boolean).map(readTicketOnce)
    void Promise.all(reads).then(() => setTried(missing))
  }, [missing])
  return missing !== '' && missing !== tried
}

const idsOf = (rows: readonly JobRow[]) => rows.flatMap(({ ticket }) => ticket?.id ?? [])
