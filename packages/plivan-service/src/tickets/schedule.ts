import type { Change } from '../store/store.ts'
import { restMs } from './life/apply-input.ts'
import { latestRequest, freshPlan, type TicketFile } from './ticket-file.ts'

export const stepId = ({ id }: Pick<TicketFile, 'id'>) => `ticket-${id}`

/**
 * Whether a planned chat runs without approval, as the wizard's chats do unless they were taken out
 * of the queue.
 */
export const startsByItself = (file: TicketFile) =>
  file.autoExecute &&
  freshPlan(file) !== undefined &&
  file.execution.status === 'idle' &&
  file.execution.attempts === 0

/**
 * Whether a chat is an order that is still being planned. An order names everything that is made
 * and its price, so it is paid for immediately. Later messages in the chat are planned as usual.
 */
function isOrdered(file: TicketFile) {
  const { analysisState, analysisWait, revision } = latestRequest(file)
  const isPlanned = analysisState === 'pending' || analysisState === 'analysing'
  const isOrder = file.autoExecute && file.source !== 'autopilot' && revision === 1
  return isOrder && isPlanned && !analysisWait
}

/** The time in milliseconds until the ticket's next automatic step. Undefined if there is none. */
export const timeToNextStep = (file: TicketFile) =>
  startsByItself(file) || isOrdered(file) ? 0 : restMs(file)

export function schedule(change: Change, file: TicketFile, pace: number) {
  const id = stepId(file)
  const rest = timeToNextStep(file)
  if (rest === undefined) return change.remove('steps', id)
  const dueAt = new Date(Date.parse(change.at) + rest / pace).toISOString()
  change.put('steps', { id, kind: 'ticket', subject: file.id, dueAt })
}
