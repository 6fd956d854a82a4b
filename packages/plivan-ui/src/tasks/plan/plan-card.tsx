import type { Plan } from '@plivan/contract/records/plan.ts'
import { Disclosure } from '../../kit/layout/disclosure.tsx'
import { AiMessage } from '../parts/agent-row.tsx'
import { ThreadCard, ThreadLine } from '../parts/thread-card.tsx'
import { PlanBody } from './plan-body.tsx'
import { PLAN_COPY as COPY } from './plan-copy.ts'

/**
 * How the chat shows a plan: as a card to decide on, as a line that opens ("waiting" before the
 * run, "line" afterwards), or as a note that a later plan has replaced it.
 */
export type PlanView = 'card' | 'line' | 'waiting' | 'replaced'

interface PlanCardProps {
  plan: Plan
  view?: PlanView
  approved?: boolean
  /** The number of the round, from 1. */
  round?: number
  kind?: string | null
  running?: boolean
}

export function PlanCard({
  plan,
  view = 'card',
  approved = false,
  round = 1,
  kind = null,
  running = false,
}: PlanCardProps) {
  switch (view) {
    case 'replaced':
      return <ThreadLine icon="refresh">{COPY.replaced(round)}</ThreadLine>
    case 'line':
    case 'waiting': {
      const isRun = view === 'line'
      return (
        <AiMessage wide>
          <Disclosure icon="list" title={COPY.line(plan.title?.trim() || COPY.untitled)}>
            <PlanBody
              plan={plan}
              kind={kind}
              approved={isRun || approved}
              undecided={isRun ? running : true}
              paid={isRun}
            />
          </Disclosure>
        </AiMessage>
      )
    }
    case 'card':
      return (
        <AiMessage wide>
          {!approved && <p>{round > 1 ? COPY.revised(round) : COPY.lead}</p>}
          <ThreadCard className="py-4">
            <PlanBody plan={plan} approved={approved} kind={kind} undecided />
          </ThreadCard>
          {!approved && <p className="text-12 text-ink-3">{COPY.after}</p>}
        </AiMessage>
      )
  }
}
