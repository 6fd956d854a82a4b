import type { TicketResult, TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import { latestRequest } from '../../core/store/ticket-needs.ts'
import { earlierRounds } from '../../work/results/earlier-rounds.ts'
import { foldedRounds, roundsBeforeItems } from '../model/results/folded-rounds.ts'

interface ShownResults {
  /** Replaced rounds that no other part of the chat shows, oldest first. */
  previous: TicketResult[]
  /**
   * Whether to show the result of the current run: it has ended, and the chat itself has no
   * pictures or videos from it.
   */
  showsCurrent: boolean
  version: number
}

/**
 * Selects the results that a chat shows as answers. Pictures and videos to review are shown
 * elsewhere.
 */
export function shownResults(snapshot: TicketSnapshot): ShownResults {
  const { ticket, results } = snapshot
  const { variants, execution } = ticket
  const showsCurrent = variants.length === 0 && execution.status === 'done'
  const rounds = roundsBeforeItems(results, variants).toSorted((a, b) => a.revision - b.revision)
  const folded = foldedRounds(results, variants, earlierRounds(snapshot), execution)
  const current = rounds.at(-1)
  const present = currentRound(snapshot)
  return {
    previous: folded
      .filter(({ revision }) => revision < present)
      .filter((round) => !showsCurrent || round !== current)
      .toSorted((a, b) => a.revision - b.revision),
    showsCurrent,
    version: (current?.revision ?? 0) + 1,
  }
}

/**
 * The number of the round that the chat is in. The result of this round never counts as an earlier
 * one, even if the round failed.
 */
export const currentRound = ({ requests }: Pick<TicketSnapshot, 'requests'>) =>
  (latestRequest(requests)?.revision ?? 1) - 1
