import type { AdChange } from '@plivan/contract/records/ad-change.ts'
import type { CreateTicket } from '@plivan/contract/records/ticket-create.ts'
import type { TicketSummary } from '@plivan/contract/records/ticket.ts'
import { type AccountStep, placeOf } from '../../campaigns/entry/account-steps.ts'
import { type ActionNotDone, NOTHING, resultOf } from '../../core/actions/action-result.ts'
import { isNotFound } from '../../core/errors/api-error.ts'
import { startTicket } from '../../work/start/start-ticket.ts'
import { stepsOf } from '../engine/change.ts'
import type { SuggestionRule } from '../engine/suggestion.ts'
import { SUGGESTIONS_COPY } from '../suggestions-copy.ts'

/** Marks the chats that carry a suggested change. */
const SUGGESTION_LABEL = 'suggestion'

/** Creates one ticket for each step. Running a ticket makes its step. */
function adChangeTicketBodies({ view, change }: SuggestionRule): CreateTicket[] {
  const steps = stepsOf(change)
  const isOne = steps.length === 1
  return steps.map((step) => {
    const own = view.items?.find(({ id }) => id === step.id)?.reason
    const reason = isOne || !own ? view.why : `${step.name}: ${own}`
    const how = view.how && `${SUGGESTIONS_COPY.run.how}: ${view.how}`
    const title = isOne ? view.title : `${view.title} · ${step.name}`
    return {
      title: Array.from(title).slice(0, 200).join(''),
      request: [reason, how, view.does.map((line) => `- ${line}`).join('\n')]
        .filter(Boolean)
        .join('\n\n'),
      priority: 'medium',
      labels: [SUGGESTION_LABEL],
      attachmentIds: [],
      autoExecute: false,
      adChange: { ...adChangeOf(step), reason },
    }
  })
}

function adChangeOf(step: AccountStep): AdChange {
  switch (step.kind) {
    case 'status':
      return { action: step.to === 'paused' ? 'pause' : 'resume', ...targetIdOf(step) }
    case 'budget':
      return { action: 'budget', ...targetIdOf(step), dailyBudget: step.to }
    case 'copy':
      return { action: 'duplicate', adId: step.id, adsetId: step.adsetId, name: step.copyName }
  }
}

/** An id that is not in the account is treated as that of an ad. */
function targetIdOf({ id }: AccountStep) {
  const kind = placeOf(id)?.kind
  if (kind === 'campaign') return { campaignId: id }
  return kind === 'adset' ? { adsetId: id } : { adId: id }
}

interface Filed {
  /** Undefined if the server cannot file such tickets. The change is then made directly. */
  tickets?: TicketSummary[] | undefined
  /** Why filing stopped. The tickets before that point were filed. */
  refusal?: ActionNotDone
}

/** Files the tickets of a change, beginning with the step at index `from`. */
export async function ticketsFor(rule: SuggestionRule, from = 0): Promise<Filed> {
  const tickets: TicketSummary[] = []
  for (const body of adChangeTicketBodies(rule).slice(from)) {
    // oxlint-disable-next-line no-await-in-loop -- their numbers follow the order of the steps
    const filed = await resultOf(startTicket(body, { surface: 'suggestion', rule: rule.id }))
    if (filed.ok && filed.value) tickets.push(filed.value)
    else if (filed.ok) return { tickets, refusal: NOTHING }
    else {
      const isOld = 'error' in filed && isNotFound(filed.error) && tickets.length + from === 0
      return isOld ? {} : { tickets, refusal: filed }
    }
  }
  return { tickets }
}
