import type { ComponentProps, ReactNode } from 'react'
import { AiMark } from '../../kit/look/ai-mark.tsx'
import { cn } from '../../lib/cn.ts'
import { THREAD_COPY } from './thread-copy.ts'

type AiMessageProps = ComponentProps<'div'> & {
  /** Takes the whole width, for cards. */
  wide?: boolean
  /** Replaces the agent's mark while the agent is working. */
  mark?: ReactNode
}

/** A message or card of the agent, next to its mark. */
export const AiMessage = ({ wide = false, mark, className, children, ...rest }: AiMessageProps) => (
  <div
    data-slot="ai-message"
    className={cn('flex min-w-0 items-start gap-3', wide ? 'w-full' : 'max-w-[80%]', className)}
    {...rest}
  >
    {mark ? (
      <span className="flex size-6 shrink-0 items-center justify-center">{mark}</span>
    ) : (
      <AiMark className="size-6 rounded-7" />
    )}
    <span className="sr-only">{THREAD_COPY.agent}</span>
    <div className="flex min-w-0 flex-1 flex-col gap-3 pt-0.5 text-14 text-ink-1">{children}</div>
  </div>
)
