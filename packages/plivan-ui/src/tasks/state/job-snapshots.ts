import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import { useEffect } from 'react'
import { useShallow } from 'zustand/react/shallow'
import { usePlivan } from '../../core/store/plivan-store.ts'
import type { JobRow } from '../model/jobs/job-rows.ts'

/** The snapshots of a chat's jobs, by ticket id. Missing ones are loaded. */
export function useJobSnapshots(rows: readonly JobRow[]) {
  useLoadJobSnapshots(rows)
  return usePlivan(
    useShallow(({ snapshots }) =>
      Object.fromEntries(
        idsOf(rows).flatMap((id): [string, TicketSnapshot][] => {
          const snapshot = snapshots[id]
          return snapshot ? [[id, snapshot]] : []
        }),
      ),
    ),
  )
}

function useLoadJobSnapshots(rows: readonly JobRow[]) {
  const missing = usePlivan(({ snapshots }) =>
    idsOf(rows)
      .filter((id) => !(id in snapshots))
      .join(),
  )
  useEffect(() => {
    const { readTicketOnce } = usePlivan.getState()
    for (const id of missing.split(',').filter(Boolean)) void readTicketOnce(id)
  }, [missing])
}

const idsOf = (rows: readonly JobRow[]) => rows.flatMap(({ ticket }) => ticket?.id ?? [])
