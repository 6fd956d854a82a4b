import type { Ticket } from '@plivan/contract/records/ticket.ts'
import { useRef } from 'react'
import { useShallow } from 'zustand/react/shallow'
import { shallow } from 'zustand/shallow'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { type JobRow, jobRows } from '../model/jobs/job-rows.ts'

/** The jobs of a chat. A row stays the same object while nothing in it changed. */
export function useJobRows(parent: Ticket): JobRow[] {
  const held = useRef<JobRow[]>([])
  return usePlivan(
    useShallow(({ tickets, snapshots }) => {
      held.current = jobRows(parent, tickets, snapshots).map(
        (row) => held.current.find((before) => isSame(before, row)) ?? row,
      )
      return held.current
    }),
  )
}

const isSame = (a: JobRow, b: JobRow) =>
  a.ticket === b.ticket && a.state === b.state && shallow(a.job, b.job)
