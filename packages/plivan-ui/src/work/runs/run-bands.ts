import type { Ticket, TicketSummary } from '@plivan/contract/records/ticket.ts'
import type { Media } from '@plivan/contract/records/variant.ts'
import { FRAME_KEYS, IDEA_GATES, VIDEO_KEYS } from '../constants.ts'
import { isRenderStep, isReviewed, stepBase } from './steps.ts'

/** The parts of a run, in order. */
export type Band = 'planning' | 'frames' | 'rendering'

/** The part of the work that a run is in. */
export function liveBandOf({ execution, variants }: Ticket, kind: Media): Band {
  const { startedAt, status } = execution
  const isRun = status === 'running' || status === 'failed'
  if (startedAt === null && !isRun) return 'planning'
  const step = stepBase(execution.step ?? execution.gate ?? '')
  if (IDEA_GATES.has(step)) return 'planning'
  if (kind === 'image' || VIDEO_KEYS.has(step) || isReviewed(variants)) return 'rendering'
  return FRAME_KEYS.has(step) || isRun ? 'frames' : 'planning'
}

/** The run's steps that belong to a band. */
export function bandKeys({ execution }: Pick<Ticket, 'execution'>, kind: Media, band: Band) {
  const keys = execution.steps.map(({ key }) => stepBase(key)).filter((key) => key !== 'done')
  if (band === 'planning') {
    const end = keys.findIndex(isRenderStep)
    return end < 0 ? keys : keys.slice(0, end)
  }
  if (kind === 'image') return keys.filter(isRenderStep)
  return keys.filter((key) => (band === 'frames' ? FRAME_KEYS : VIDEO_KEYS).has(key))
}

/** In epoch milliseconds, or null when it is not known. */
export function bandStartedAt(ticket: TicketSummary, band: Band) {
  const { latestRequest, createdAt, execution, variants } = ticket
  if (band === 'planning') return timeOf(latestRequest?.createdAt ?? createdAt)
  const reviews = variants.flatMap(({ reviewedAt }) => timeOf(reviewedAt) ?? [])
  return band === 'rendering' && reviews.length > 0
    ? Math.max(...reviews)
    : timeOf(execution.startedAt ?? createdAt)
}

function timeOf(iso: string | null) {
  const time = Date.parse(iso ?? '')
  return Number.isNaN(time) ? null : time
}
