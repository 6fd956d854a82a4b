import type { ReactNode } from 'react'
import { Button } from '../../kit/buttons/button.tsx'
import { ShortcutHint } from '../../kit/look/kbd.tsx'
import { CdnImg } from '../../kit/media/cdn-img.tsx'
import { Spinner } from '../../kit/progress/spinner.tsx'
import { cn } from '../../lib/cn.ts'
import type { Fact } from './approval-facts.ts'
import type { BarPicture } from './approval-pictures.ts'

interface ApprovalBarViewProps {
  sentence: string
  /** What happens first after the approval, such as a review of the key frames. */
  next?: string | null
  /** The products and presenters of the plan. */
  pictures: readonly BarPicture[]
  facts: readonly Fact[]
  /** A short note on the credits, such as that the plan is already paid for. May be empty. */
  after: string
  short: boolean
  /** The credits that the button spends, as text. Null if it spends none. */
  amount: string | null
  busy: boolean
  blocked: boolean
  error: string | null
  label: string
  onApprove: () => void
  /** A menu of other actions for the plan. */
  more?: ReactNode
}

/** The decision that a chat waits for, shown above its message box. */
export const ApprovalBarView = ({
  sentence,
  next = null,
  pictures,
  facts,
  after,
  short,
  amount,
  busy,
  blocked,
  error,
  label,
  onApprove,
  more,
}: ApprovalBarViewProps) => (
  <section
    data-approval-bar
    tabIndex={-1}
    aria-label={sentence}
    className="flex flex-col gap-2 rounded-t-lg p-3 pl-4 -outline-offset-2"
  >
    <div className="flex flex-wrap items-center gap-3">
      {pictures.length > 0 && (
        <span className="flex shrink-0 -space-x-4">
          {pictures.map(({ id, name, url }) => (
            <CdnImg
              key={id}
              src={url}
              alt={name}
              drawn={52}
              className="size-13 rounded-10 object-cover ring-2 ring-bg-4"
            />
          ))}
        </span>
      )}
      <div className="min-w-[min(208px,100%)] flex-1">
        <div className="truncate text-14 font-semibold text-ink-1" title={sentence}>
          {sentence}
        </div>
        <div className="text-12 text-ink-3 tabular-nums">
          {facts.map(({ text }) => text).join(' · ')}
          {after && (
            <>
              {facts.length > 0 && ' · '}
              <span className={cn('whitespace-nowrap', short && 'text-red-text')}>{after}</span>
            </>
          )}
        </div>
        {next && <p className="text-12 text-ink-3">{next}</p>}
      </div>
      <div className="ml-auto flex max-w-full shrink-0 flex-wrap items-center justify-end gap-1">
        {more}
        <Button
          variant={amount === null ? 'primary' : 'gen'}
          cost={amount ?? undefined}
          disabled={blocked}
          aria-disabled={busy}
          aria-busy={busy}
          onClick={onApprove}
        >
          {label}
          {busy ? (
            <Spinner size="sm" tone="current" />
          ) : (
            <ShortcutHint
              label="↵"
              // Hidden while the operator is in the message box, where Enter sends the message.
              className="group-has-[textarea:focus]/composer:hidden @max-[400px]/page:hidden"
            />
          )}
        </Button>
      </div>
    </div>
    {error && (
      <p role="alert" className="text-12 text-red-text">
        {error}
      </p>
    )}
  </section>
)
