import type { TicketResult, TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import { latestRequest } from '../../core/store/ticket-needs.ts'
import { earlierRounds } from '../../work/results/earlier-rounds.ts'
import { foldedRounds, roundsBeforeItems } from '../model/results/folded-rounds.ts'

interface ShownResults {
  /** Rounds that a later one has replaced and that nothing else shows, the oldest first. */
  previous: TicketResult[]
  /** The present run has ended, and no pictures or videos of the chat itself tell what it made. */
  showsCurrent: boolean
  version: number
}

/** Which results of a chat stand in it as answers, beside the pictures and videos to review. */
export function shownResults(snapshot: TicketSnapshot): ShownResults {
  const { ticket, results } = snapshot
  const { variants, execution } = ticket
  const showsCurrent = variants.length === 0 && execution.status === 'done'
  const rounds = roundsBeforeItems(results, variants).toSorted((a, b) => a.revision - b.revision)
  const folded = foldedRounds(results, variants, earlierRounds(snapshot), execution)
  const current = rounds.at(-1)
  const present = presentRound(snapshot)
  return {
    previous: folded
      .filter(({ revision }) => revision < present)
      .filter((round) => !showsCurrent || round !== current)
      .toSorted((a, b) => a.revision - b.revision),
    showsCurrent,
    version: (current?.revision ?? 0) + 1,
  }
}

/** The number of the round that the chat is in. Its result is no earlier one, also when it failed. */
export const presentRound = ({ requests }: Pick<TicketSnapshot, 'requests'>) =>
  (latestRequest(requests)?.revision ?? 1) - 1
