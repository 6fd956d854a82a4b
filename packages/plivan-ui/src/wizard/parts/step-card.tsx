import { type ReactNode, useId } from 'react'
import { TOUR_ANCHORS } from '../../frame/tour-anchors.ts'
import { Card } from '../../kit/layout/card.tsx'
import { AiMark } from '../../kit/look/ai-mark.tsx'
import { cn } from '../../lib/cn.ts'

const META_TONE = {
  default: 'text-ink-3',
  purple: 'text-purple-text',
  amber: 'text-amber-text',
}
export type MetaTone = keyof typeof META_TONE

interface StepCardProps {
  /** The number of the step. */
  n?: number
  title: ReactNode
  /** A short version of the step's answer. */
  meta?: string
  metaTone?: MetaTone
  /** Shown after `meta`. */
  trailing?: ReactNode
  tourAnchor?: keyof typeof TOUR_ANCHORS
  className?: string
  children: ReactNode
}

/** A card with one question of the plan. */
export function StepCard(props: StepCardProps) {
  const { n, title, meta, metaTone = 'default', trailing, tourAnchor, className, children } = props
  const titleId = useId()
  return (
    <Card
      role="region"
      aria-labelledby={titleId}
      data-tour-anchor={tourAnchor && TOUR_ANCHORS[tourAnchor]}
      className={cn('scroll-mt-7 px-[18px] pb-4', className)}
    >
      <div className="flex min-h-11 shrink-0 items-center gap-2.5">
        {n !== undefined && (
          <span
            aria-hidden
            className="grid size-5 shrink-0 place-items-center rounded-pill bg-glass-2 text-11 font-semibold text-ink-2 tabular-nums"
          >
            {n}
          </span>
        )}
        <h2 id={titleId} className="min-w-0 truncate text-14 font-semibold text-ink-1">
          {title}
        </h2>
        {meta && (
          <span className={cn('ml-auto shrink-0 text-12 tabular-nums', META_TONE[metaTone])}>
            {meta}
          </span>
        )}
        {trailing && <div className={cn('shrink-0', !meta && 'ml-auto')}>{trailing}</div>}
      </div>
      {children}
    </Card>
  )
}

/** Explains the reason for a choice, or its effect. */
export const WhyLine = ({ children }: { children: ReactNode }) => (
  <p className="mt-2.5 flex items-center gap-2 text-12 text-ink-3">
    <AiMark className="size-4" />
    <span className="min-w-0">{children}</span>
  </p>
)
