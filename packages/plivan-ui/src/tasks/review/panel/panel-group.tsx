import { type ReactNode, useEffect, useRef } from 'react'
import { Button } from '../../../kit/buttons/button.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { InlineError } from '../../../kit/text/inline-error.tsx'
import { REVIEW_COPY as COPY } from '../review-copy.ts'
import { approveAll } from '../verdicts/held-approvals.ts'
import { reviewDesk, useReview } from '../verdicts/review-desk.ts'
import type { PanelCard } from './panel-model.ts'
import { gateMakes } from './row-shape.ts'

interface GroupProps {
  title: string
  count: number
  action?: ReactNode
  children: ReactNode
}

/** Results in the same state, under a heading. */
export const Group = ({ title, count, action, children }: GroupProps) => (
  <section aria-label={title} className="flex min-w-0 flex-col gap-2">
    <div className="flex h-[30px] items-center gap-2 text-14 font-semibold text-ink-1">
      {title}
      <span className="font-normal text-ink-3 tabular-nums">{count}</span>
      <span className="ml-auto">{action}</span>
    </div>
    {children}
  </section>
)

/** Approves several results together. For key frames, the bar above the message box does this. */
export function ApproveAllButton({
  chatId,
  cards,
}: {
  chatId: string
  cards: readonly PanelCard[]
}) {
  const isSending = useReview(
    chatId,
    ({ judging, roundAsk }) => judging.length > 0 || roundAsk !== null,
  )
  const pending = cards.filter(({ variant, waits }) => waits && variant.status === 'pending')
  const variants = pending.map(({ variant }) => variant)
  if (variants.length < 2 || gateMakes(variants) === 'video') return null
  return (
    <Button
      size="sm"
      disabled={isSending}
      onClick={() => void approveAll(reviewDesk(chatId), variants)}
    >
      <Icon name="check" />
      {COPY.approveAll(variants.length)}
    </Button>
  )
}

/** Why the last press did nothing. */
export function Refusal({ chatId }: { chatId: string }) {
  const failure = useReview(chatId, (state) => state.failure)
  const place = useRef<HTMLDivElement>(null)
  // The pressed button may be far below, and the message box may cover this text.
  useEffect(() => {
    place.current?.scrollIntoView({ block: 'nearest' })
  }, [failure])
  if (!failure) return null
  return (
    <InlineError ref={place} className="scroll-mb-72">
      {failure}
    </InlineError>
  )
}
