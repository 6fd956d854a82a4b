import type { Json } from '@plivan/contract/records/shared.ts'
import { useEffect, useMemo } from 'react'
import { updateState, useStateSlot } from '../../core/slots/server-state.ts'
import { createOptimisticWrites } from '../../core/writes/optimistic-writes.ts'
import { perKey } from '../../core/writes/queue.ts'
import { changeTask, taskMockNow, useTaskMock } from './task-mock-store.ts'
import { type SharedTask, SharedTaskSchema, type TaskRecord } from './task-record.ts'

/** The slot with the part of a chat's record that all members share. */
const taskStateKey = (ticketId: string) => `task:${ticketId}`

/** Postpones a plan. Null undoes this. */
export const postponeTaskPlan = (ticketId: string, planId: string | null) =>
  share(ticketId, { laterPlanId: planId })

/** Records that the charts of the chat were saved to the data board. */
export const recordSavedToData = (ticketId: string) => share(ticketId, { savedToData: true })

const changesOf = perKey((ticketId) =>
  createOptimisticWrites<SharedTask>({
    get: () => sharedOf(taskMockNow(ticketId)),
    set: (shared) => {
      if (!isSame(taskMockNow(ticketId), shared)) changeTask(ticketId, () => shared)
    },
  }),
)

/**
 * Shows the change immediately. If the server refuses it, rejects and restores the confirmed value.
 */
function share(ticketId: string, change: Partial<SharedTask>) {
  const { write, confirm } = changesOf(ticketId)
  return write(
    (shared) => ({ ...shared, ...change }),
    async () => {
      const answer = await updateState('org', taskStateKey(ticketId), (held) => ({
        ...(readShared(held) ?? sharedOf(taskMockNow(ticketId))),
        ...change,
      }))
      confirm((shared) => readShared(answer) ?? shared)
    },
  )
}

/** The record of the opened chat. Other members' changes are stored in it. */
export function useTaskState(ticketId: string) {
  const shared = useShared(ticketId)
  useEffect(() => {
    if (shared) changesOf(ticketId).confirm(() => shared)
  }, [ticketId, shared])
  return useTaskMock(ticketId)
}

/** The record for a row of the chat list. Other members' changes are shown but not stored. */
export function useSharedTaskState(ticketId: string): TaskRecord {
  const shared = useShared(ticketId)
  const record = useTaskMock(ticketId)
  return useMemo(
    () => (shared && !isSame(record, shared) ? { ...record, ...shared } : record),
    [record, shared],
  )
}

/** The server's value, or null while it is unknown. */
function useShared(ticketId: string) {
  const { status, local, value } = useStateSlot('org', taskStateKey(ticketId))
  return useMemo(
    () => (status === 'ready' && !local ? readShared(value) : null),
    [status, local, value],
  )
}

const readShared = (value: Json) => SharedTaskSchema.safeParse(value).data ?? null

const sharedOf = ({ laterPlanId, savedToData }: SharedTask): SharedTask => ({
  laterPlanId,
  savedToData,
})

const isSame = (a: SharedTask, b: SharedTask) =>
  a.laterPlanId === b.laterPlanId && a.savedToData === b.savedToData
