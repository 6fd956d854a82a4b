import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import { Markdown } from '../../kit/text/markdown.tsx'
import { failureCreditsLine, failureNext } from '../../work/runs/failure-credits.ts'
import { failureText } from '../../work/runs/failure-text.ts'
import { runExplanation } from '../model/messages/run-explanation.ts'
import { AiMessage } from '../parts/agent-row.tsx'
import { ThreadAlert } from '../parts/thread-card.tsx'

/** Why the run failed, what became of its credits and what helps. */
export function RunFailure({ snapshot: { ticket, results } }: { snapshot: TicketSnapshot }) {
  const { execution } = ticket
  const explanation = runExplanation(execution, results)?.text
  const next = [failureCreditsLine(execution), failureNext(execution)].filter(Boolean).join(' ')
  return (
    <AiMessage wide>
      <ThreadAlert className="flex flex-col gap-1">
        <p className="font-semibold">{failureText(execution)}</p>
        {explanation && <Markdown text={explanation} className="text-ink-1" />}
        {next && <p className="text-13 text-ink-2">{next}</p>}
      </ThreadAlert>
    </AiMessage>
  )
}
