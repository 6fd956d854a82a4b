import { doneWithIssues } from '@plivan/contract/records/execution.ts'
import { hasJobs, isJobTicket, type TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import { isProposed } from '../../../core/store/ticket-needs.ts'
import { APPROVED, VIDEO_LAST_GATE } from '../../../work/constants.ts'

/** The only finished video of a plain chat. A follow-up message may ask to change it. */
export function deliveredVideo({ ticket, plans }: Pick<TicketSnapshot, 'ticket' | 'plans'>) {
  const { execution, variants, archivedAt } = ticket
  if (archivedAt !== null || execution.status !== 'done' || doneWithIssues(execution)) return null
  if (hasJobs(ticket) || isJobTicket(ticket) || plans.some(isProposed)) return null
  const videos = variants.filter(
    ({ media, step, url, status }) =>
      media === 'video' && step === VIDEO_LAST_GATE && url && APPROVED.includes(status),
  )
  return videos.length === 1 ? (videos[0] ?? null) : null
}
