import type { Change } from '../store/store.ts'
import { restBefore } from './life/live.ts'
import { latestRequest, freshPlan, type TicketFile } from './ticket-file.ts'

export const stepId = ({ id }: Pick<TicketFile, 'id'>) => `ticket-${id}`

/** Chats of the wizard run once they are planned, unless somebody took them out of the queue. */
export const startsByItself = (file: TicketFile) =>
  file.autoExecute &&
  freshPlan(file) !== undefined &&
  file.execution.status === 'idle' &&
  file.execution.attempts === 0

/**
 * What somebody orders names all that is made and its price, so that it is paid for at once. Whatever is
 * said in the chat later is planned like anywhere.
 */
function isOrdered(file: TicketFile) {
  const { analysisState, analysisWait, revision } = latestRequest(file)
  const isPlanned = analysisState === 'pending' || analysisState === 'analysing'
  const isOrder = file.autoExecute && file.source !== 'autopilot' && revision === 1
  return isOrder && isPlanned && !analysisWait
}

/** The time in milliseconds until a ticket goes on by itself, or undefined when it waits. */
export const restOf = (file: TicketFile) =>
  startsByItself(file) || isOrdered(file) ? 0 : restBefore(file)

export function schedule(change: Change, file: TicketFile, pace: number) {
  const id = stepId(file)
  const rest = restOf(file)
  if (rest === undefined) return change.remove('steps', id)
  const dueAt = new Date(Date.parse(change.at) + rest / pace).toISOString()
  change.put('steps', { id, kind: 'ticket', subject: file.id, dueAt })
}
