import type { Plan } from '@plivan/contract/records/plan.ts'
import type { ReactNode } from 'react'
import { CreditLine } from '../../kit/buttons/credit-chip.tsx'
import { Badge } from '../../kit/look/badge.tsx'
import { StepsStrip } from '../../kit/progress/step-strip.tsx'
import { cn } from '../../lib/cn.ts'
import { num } from '../../lib/figures.ts'
import { ThreadCardHead } from '../parts/thread-card.tsx'
import { type MadeLikeLine, madeLikeLines } from './made-like.ts'
import { PLAN_COPY as COPY } from './plan-copy.ts'
import { planReadsNumbersFree, stepKindTag } from './plan-words.ts'
import { usePlanCredits } from './use-plan-credits.ts'

interface PlanBodyProps {
  plan: Plan
  approved?: boolean
  /** The chat's kind, as the server names it. */
  kind?: string | null
  /** Whether the run has yet to choose the ads that it follows. */
  undecided?: boolean
  /** Whether the plan's run has begun, so that its price is already paid. */
  paid?: boolean
}

/** What a plan makes, step by step, and what that costs. */
export function PlanBody({
  plan,
  approved = false,
  kind = null,
  undecided = false,
  paid = false,
}: PlanBodyProps) {
  const { title, brief, steps, assumptions, inYourWords } = plan
  const likes = madeLikeLines(plan, undecided)
  const words = inYourWords.filter((text) => text.trim())
  return (
    <div className="flex flex-wrap gap-x-4 gap-y-3 [&>ol]:grow-3 [&>ol]:basis-75">
      <div className="flex w-full flex-col gap-1">
        <ThreadCardHead aside={approved && <Badge tone="green">{COPY.approved}</Badge>}>
          {title?.trim() || COPY.untitled}
        </ThreadCardHead>
        {brief?.trim() && (
          <p dir="auto" className="whitespace-pre-wrap text-ink-2">
            {brief.trim()}
          </p>
        )}
      </div>
      {steps.length > 0 && (
        <StepsStrip
          variant="plan"
          className="gap-1"
          steps={steps.map((label, place) => ({
            label: <StepLabel tag={stepKindTag(plan, place)}>{label}</StepLabel>,
          }))}
        />
      )}
      {likes.length > 0 && <MadeLike lines={likes} />}
      <div className="flex w-full flex-wrap gap-x-6 gap-y-1 border-t border-line-1 pt-3 text-12 text-ink-3">
        <PlanFoot plan={plan} kind={kind} paid={paid} />
        {assumptions.length > 0 && <p>{COPY.picked(assumptions.join(' · '))}</p>}
        {words.length > 0 && <p>{COPY.inYourWords(words.join(' · '))}</p>}
      </div>
    </div>
  )
}

const StepLabel = ({ tag, children }: { tag: string | null; children: ReactNode }) => (
  <span className="flex items-baseline justify-between gap-3">
    <span className="min-w-0">{children}</span>
    {tag && <span className="shrink-0 text-12 text-ink-3">{tag}</span>}
  </span>
)

const MadeLike = ({ lines }: { lines: readonly MadeLikeLine[] }) => (
  <section aria-label={COPY.madeLike} className="grow-2 basis-47 border-l border-line-1 pl-6">
    <h4 className="mb-1 text-12 text-ink-3">{COPY.madeLike}</h4>
    <dl className="grid grid-cols-[auto_1fr] gap-x-3 text-13 leading-5">
      {lines.map(({ for: subject, who, text }) => (
        <div key={subject} className="contents">
          <dt className="text-ink-3">{who}</dt>
          <dd className="min-w-0 text-ink-2 first-letter:uppercase">{text}</dd>
        </div>
      ))}
    </dl>
  </section>
)

type PlanFootProps = Required<Pick<PlanBodyProps, 'plan' | 'kind' | 'paid'>>

function PlanFoot({ plan, kind, paid }: PlanFootProps) {
  const { amount, after, short } = usePlanCredits(plan)
  const willDo = plan.willDo?.trim()
  const isFree = amount === 0 && planReadsNumbersFree(plan, kind)
  if (amount === 0 && !isFree && !willDo) return null
  return (
    <>
      {amount > 0 && (
        <CreditLine cost={amount}>
          <b className="font-semibold text-ink-1">
            {num(amount)} {COPY.credits}
          </b>
          {!paid && after && <span className={cn(short && 'text-red-text')}> · {after}</span>}
        </CreditLine>
      )}
      {isFree && (
        <CreditLine cost={0} mark={false}>
          {COPY.free}
        </CreditLine>
      )}
      {willDo && <p>{willDo}</p>}
    </>
  )
}
