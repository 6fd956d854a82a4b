import type { TicketSummary } from '@plivan/contract/records/ticket.ts'
import { creditsAdapter } from '../../account/entry/credits.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { PLIVAN_LABEL } from '../../tasks/entry/ticket-source.ts'
import { ticketSubmission } from '../../tasks/entry/ticket-submission.ts'
import { compileBrief } from '../brief/brief.ts'
import { draftCost } from '../brief/draft-cost.ts'
import { blockingIssues, CreativeDraftError } from '../brief/draft-issues.ts'
import type { CreativeDraft } from '../plan/draft.ts'
import { fileOnce } from './file-once.ts'
import type { ProductPhoto } from './wizard-state.ts'

/** Sends the plan as one chat that starts by itself. The server takes the credits. */
export async function createPlivanTask(
  draft: CreativeDraft,
  photo: ProductPhoto | undefined,
): Promise<TicketSummary> {
  const { kind, count, length, layout } = draft
  const submission = ticketSubmission({
    origin: 'plivan',
    kind,
    auto_execute: true,
    has_project: false,
    attachment_count: photo ? 1 : 0,
    count,
    length: kind === 'video' ? length : undefined,
    layout,
    cost_credits: draftCost(draft, creditsAdapter.get().getSnapshot().priceList),
  })
  const issues = blockingIssues(draft)
  const [first] = issues
  if (first) {
    submission.invalid(first.code)
    throw new CreativeDraftError(issues)
  }
  const userId = usePlivan.getState().session?.user.id
  const ticket = await fileOnce(ticketBody(draft, photo)).catch((error: unknown) => {
    submission.failed(error)
    throw error
  })
  submission.created(ticket.id)
  const { session, upsertTicket } = usePlivan.getState()
  if (session?.user.id === userId) upsertTicket(ticket)
  return ticket
}

const ticketBody = (draft: CreativeDraft, photo: ProductPhoto | undefined) => ({
  ...compileBrief(draft),
  priority: 'medium' as const,
  labels: [PLIVAN_LABEL],
  attachmentIds: photo ? [photo.uploadId] : [],
  ...(photo?.role && { attachmentRoles: { [photo.uploadId]: photo.role } }),
  autoExecute: true,
})
