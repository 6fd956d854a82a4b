import type { Ticket } from '@plivan/contract/records/ticket.ts'
import { reviewCards } from '../../model/review-step.ts'
import { heldJobIds, isMixedRound, roundJobsOf } from '../../model/round-jobs.ts'
import { AiMessage } from '../../parts/agent-row.tsx'
import type { PlacePieces } from '../../parts/thread-slots.ts'
import { canChangeResults } from '../edits/edit-target.ts'
import type { ReviewSource } from '../panel/panel-model.ts'
import { VariantsPanel } from '../panel/variants-panel.tsx'

/** What the jobs of a chat made, together in one message. */
export const placeJobResults: PlacePieces = ({ snapshot, rows, jobs }) => {
  const { ticket, plans } = snapshot
  const round = roundJobsOf(plans, rows, jobs)
  const held = heldJobIds(round)
  const isMixed = isMixedRound(round)
  const sources = rows.flatMap(({ job, ticket: card }): ReviewSource[] => {
    const own = card && jobs[card.id]?.ticket
    if (!own || own.variants.length === 0 || held.has(own.id)) return []
    // In a mixed round every result says what it is.
    return [{ ticket: own, label: isMixed ? null : job.label }]
  })
  if (sources.length === 0) return []
  return [
    {
      key: `job-results-${sources[0]?.ticket.id}`,
      at: Math.max(...sources.map((source) => stepBegunAt(source.ticket))),
      element: (
        <AiMessage wide>
          <VariantsPanel
            chatId={ticket.id}
            sources={sources}
            disabled={ticket.archivedAt !== null}
            canChange={canChangeResults(snapshot)}
          />
        </AiMessage>
      ),
    },
  ]
}

/** When the job began the results that it shows now. */
const stepBegunAt = (ticket: Ticket) =>
  Math.min(...reviewCards(ticket).cards.map(({ createdAt }) => Date.parse(createdAt) || 0))
