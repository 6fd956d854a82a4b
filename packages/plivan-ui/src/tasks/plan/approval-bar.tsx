import type { Plan } from '@plivan/contract/records/plan.ts'
import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import { useRef, useState } from 'react'
import { creditLine } from '../../account/entry/credit-costs.ts'
import { useCredits } from '../../account/entry/credits.ts'
import { useProducts } from '../../brands/entry/use-products.ts'
import { latestRequest } from '../../core/store/ticket-needs.ts'
import { num } from '../../lib/figures.ts'
import { useSpendApproval } from '../../settings/entry/spend-approval.ts'
import { showFailure } from '../../work/answers/show-result.ts'
import { warnOfUnsent } from '../compose/followup/warn-of-unsent.ts'
import { planCost, planCredits } from '../model/plans/plan-cost.ts'
import { lockReason } from '../model/status/lock-reason.ts'
import { ApprovalBarView } from './approval-bar-view.tsx'
import { APPROVAL_COPY as COPY } from './approval-copy.ts'
import { approvalFacts, approvalKind } from './approval-facts.ts'
import { useApprovalKeys } from './approval-keys.ts'
import { barPictures } from './approval-pictures.ts'
import type { ApprovalStage } from './approval-stage.ts'
import { approvalSentence, planFramesFirst } from './approval-words.ts'
import { approveAndRun, runPlan, usePlanPressed } from './approve-plan.ts'
import { canExecute, creditsToRun } from './execute-plan.ts'
import { PlanMenu } from './plan-menu.tsx'

interface ApprovalBarProps {
  snapshot: TicketSnapshot
  plan: Plan
  stage: ApprovalStage
  /** Whether a request is in progress that may change what an approval would make. */
  changing: boolean
}

/** Approves a plan and runs it, with its price on the button. */
export function ApprovalBar({ snapshot, plan, stage, changing }: ApprovalBarProps) {
  const { ticket, requests, messages } = snapshot
  const bar = useRef<HTMLDivElement>(null)
  const [error, setError] = useState<string | null>(null)
  const [pressed, setPressed] = useState(stage)
  const { cost: price, balance } = useCredits()
  const { products } = useProducts()
  const asks = useSpendApproval()
  const isBusy = usePlanPressed(ticket.id)
  const cost = planCost(plan)
  const amount = creditsToRun(plan, ticket.execution)
  const { after, short } = creditLine(amount, balance)
  const isPaid = amount === 0 && planCredits(cost, price) > 0
  const isFramesFirst = approvalKind(cost, planFramesFirst(plan, asks)) === 'frames'

  async function press(always = false) {
    // Unsent text in the message box has to be sent first, unless the chat takes no messages now.
    if (changing || (lockReason(snapshot) === null && warnOfUnsent(ticket.id))) return
    setError(null)
    setPressed(stage)
    const run =
      stage === 'plan' ? approveAndRun(ticket.id, plan, always) : runPlan(ticket.id, plan, 'run_it')
    const failure = await run
    if (bar.current) setError(failure)
    // The operator has left the chat, so the bar can no longer show the error.
    else if (failure) showFailure(failure, 'task_execute_afterwards')
  }
  const region = useApprovalKeys(bar, `${stage} ${amount}`, () => void press())

  return (
    <div ref={bar} {...region}>
      <ApprovalBarView
        sentence={plan.title?.trim() || approvalSentence(plan)}
        next={isFramesFirst && stage === 'plan' ? COPY.framesFirst : null}
        pictures={barPictures(plan, products, messages)}
        facts={amount > 0 ? approvalFacts(cost, price) : []}
        after={isPaid ? COPY.paid : short ? after : ''}
        short={short}
        amount={amount > 0 ? num(amount) : null}
        busy={isBusy || changing}
        blocked={!isBusy && !canExecute(plan, ticket.execution, latestRequest(requests))}
        error={error}
        // While an approval runs, the chat is already in its next stage, so the button keeps the
        // label that was pressed.
        label={COPY.press[isBusy ? pressed : stage]}
        onApprove={() => void press()}
        more={
          stage === 'plan' && (
            <PlanMenu
              ticketId={ticket.id}
              plan={plan}
              asks={asks === true}
              onAllowAlways={() => void press(true)}
            />
          )
        }
      />
    </div>
  )
}
