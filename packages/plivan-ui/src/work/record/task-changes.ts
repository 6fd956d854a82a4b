import { changeTask } from './task-mock-store.ts'
import type { TaskPin, TaskVerdict } from './task-record.ts'

/** Records that the operator approved a plan of the chat. */
export const approveTaskPlan = (ticketId: string, planId: string, requestId: string) =>
  changeTask(ticketId, () => ({ approvedPlanId: planId, approvedRequestId: requestId }))

/** Withdraws the approval, unless another plan has been approved since. */
export const unapproveTaskPlan = (ticketId: string, planId: string) =>
  changeTask(ticketId, ({ approvedPlanId }) =>
    approvedPlanId === planId ? { approvedPlanId: null, approvedRequestId: null } : {},
  )

/** Records that the operator started a run of the plan. */
export const recordPlanRun = (ticketId: string, planId: string, requestId: string) =>
  changeTask(ticketId, () => ({
    approvedPlanId: planId,
    approvedRequestId: requestId,
    ranPlanId: planId,
  }))

/** Keeps a note until it is sent. */
export const addNote = (ticketId: string, variantId: string, pin: TaskPin) =>
  changeTask(ticketId, ({ notes }) => ({
    notes: { ...notes, [variantId]: [...(notes[variantId] ?? []), pin] },
  }))

/** Removes exactly this note, not an equal one. */
export const removeNote = (ticketId: string, variantId: string, pin: TaskPin) =>
  changeTask(ticketId, ({ notes }) => {
    const { [variantId]: own = [], ...others } = notes
    const left = own.filter((note) => note !== pin)
    return { notes: left.length > 0 ? { ...others, [variantId]: left } : others }
  })

/** Marks these notes as sent. Others may have been placed on the result in the meantime. */
export function sendNotes(ticketId: string, variantId: string, sent: readonly TaskPin[]) {
  if (sent.length === 0) return
  for (const note of sent) removeNote(ticketId, variantId, note)
  changeTask(ticketId, ({ pins }) => ({
    pins: { ...pins, [variantId]: [...(pins[variantId] ?? []), ...sent] },
  }))
}

export const addVerdict = (ticketId: string, verdict: TaskVerdict) =>
  changeTask(ticketId, ({ verdicts }) => ({ verdicts: [...verdicts, verdict] }))
