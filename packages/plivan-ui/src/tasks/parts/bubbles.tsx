import type { ComponentProps } from 'react'
import { ClampedText } from '../../kit/text/clamped-text.tsx'
import { cn } from '../../lib/cn.ts'
import { THREAD_COPY as COPY } from './thread-copy.ts'

type MeMessageProps = ComponentProps<'div'> & { sending?: boolean }

/** A message of the operator, aligned to the end of the line. */
export const MeMessage = ({ sending = false, className, children, ...rest }: MeMessageProps) => (
  <div
    data-slot="me-message"
    data-sending={sending || undefined}
    className={cn(
      'ml-auto flex max-w-[80%] min-w-0 flex-col items-end gap-2 transition-opacity duration-micro data-sending:opacity-60',
      className,
    )}
    {...rest}
  >
    <span className="sr-only">{COPY.you}</span>
    {children}
    {sending && <span className="text-12 text-ink-3">{COPY.sending}</span>}
  </div>
)

/** From this many characters, a message is collapsed to keep the reply below it in reach. */
const FOLDED_FROM = 1000

/** The operator's text inside a bubble. */
export const MeWords = ({ children: text }: { children: string }) =>
  text.length < FOLDED_FROM ? (
    <span dir="auto">{text}</span>
  ) : (
    <ClampedText text={text} lines={12} />
  )

export const MeBubble = ({ className, ...rest }: ComponentProps<'div'>) => (
  <div
    data-slot="me-bubble"
    className={cn(
      'max-w-full rounded-lg rounded-br-xs bg-glass-3 px-[15px] py-2.5 text-14 wrap-anywhere whitespace-pre-wrap text-ink-1 light:bg-blue-tint',
      className,
    )}
    {...rest}
  />
)
