import { useRef } from 'react'
import { flushSync } from 'react-dom'
import { useProducts } from '../../../brands/entry/use-products.ts'
import { gateNoteTargets } from '../../model/jobs/round-jobs.ts'
import { planCost } from '../../model/plans/plan-cost.ts'
import { planOfRun } from '../../model/plans/plan-kind.ts'
import type { ThreadPartProps } from '../../parts/thread-parts.ts'
import { ApprovalBarView } from '../../plan/approval-bar-view.tsx'
import { gateFacts } from '../../plan/approval-facts.ts'
import { useApprovalKeys } from '../../plan/approval-keys.ts'
import { barPictures } from '../../plan/approval-pictures.ts'
import { gateMakes } from '../panel/row-shape.ts'
import { REVIEW_COPY } from '../review-copy.ts'
import { approveAll } from '../verdicts/held-approvals.ts'
import { reviewDesk, useReview } from '../verdicts/review-desk.ts'

const COPY = REVIEW_COPY.gate

interface GateApprovalBarProps extends ThreadPartProps {
  /** Whether a request is in progress that may change what an approval would make. */
  changing: boolean
}

/**
 * Approves the waiting key frames, so that their videos are made. Other results are only approved
 * in the panel above.
 */
export function GateApprovalBar({ snapshot, roundJobs, changing }: GateApprovalBarProps) {
  const { ticket, plans, messages } = snapshot
  const bar = useRef<HTMLDivElement>(null)
  const { products } = useProducts()
  const isJudging = useReview(ticket.id, ({ judging }) => judging.length > 0)
  const isBusy = isJudging || changing
  const held = useReview(ticket.id, (state) => state.held)
  const variants = gateNoteTargets(snapshot, roundJobs)
    .flatMap((target) => target.variants)
    .filter(({ id }) => !held.some((result) => result.id === id))
  const makesVideos = gateMakes(variants) === 'video'
  const plan = planOfRun(plans)

  async function makeAll() {
    if (!makesVideos || isBusy) return
    const chat = bar.current?.closest('[data-slot=sheet-body]')
    const desk = reviewDesk(ticket.id)
    // A failure is only scrolled into view when it changes. Clearing the old one lets the same
    // failure appear again.
    flushSync(() => desk.state.setState({ failure: null }))
    const approved = await approveAll(desk, variants)
    // The outcome appears at the end of the chat, wherever the operator has scrolled.
    if (approved.size === variants.length) chat?.scrollTo(0, chat.scrollHeight)
  }
  const approve = () => void makeAll()
  const region = useApprovalKeys(bar, variants.map(({ id }) => id).join(), approve)

  if (!makesVideos) return null
  return (
    <div ref={bar} {...region}>
      <ApprovalBarView
        sentence={COPY.frames(variants.length)}
        pictures={plan ? barPictures(plan, products, messages) : []}
        facts={gateFacts(variants.length, plan ? planCost(plan) : { parts: [] })}
        after=""
        short={false}
        amount={null}
        busy={isBusy}
        blocked={false}
        error={null}
        label={COPY.make(variants.length)}
        onApprove={approve}
      />
    </div>
  )
}
