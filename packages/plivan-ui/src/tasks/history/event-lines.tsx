import type { PlivanEvent } from '@plivan/contract/events.ts'
import type { ReactNode } from 'react'
import { DisclosureLine } from '../../kit/layout/disclosure.tsx'
import { formatDateTime } from '../../lib/format-time.ts'
import { HISTORY_COPY as COPY } from './history-copy.ts'

interface EventLinesProps {
  lines: readonly PlivanEvent[]
  /** The text before "3 updates". */
  children?: ReactNode
}

/** A line of small text that expands to show its events. */
export const EventLines = ({ lines, children }: EventLinesProps) =>
  lines.length === 0 ? (
    children
  ) : (
    <DisclosureLine
      before={children && <>{children} · </>}
      title={COPY.updates(lines.length)}
      className="tabular-nums"
    >
      <ul className="flex flex-col gap-1 py-2">
        {lines.map(({ id, at, message }) => (
          <li key={id} className="flex gap-3">
            <span className="min-w-0 flex-1 wrap-anywhere text-ink-2">{message}</span>
            <time dateTime={at} className="shrink-0 text-ink-4">
              {formatDateTime(at)}
            </time>
          </li>
        ))}
      </ul>
    </DisclosureLine>
  )
