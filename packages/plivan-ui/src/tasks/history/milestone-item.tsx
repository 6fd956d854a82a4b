import { DisclosureLine } from '../../kit/layout/disclosure.tsx'
import { Milestone } from '../../kit/layout/timeline.tsx'
import { formatDateTime } from '../../lib/format-time.ts'
import { EventLines } from './event-lines.tsx'
import { HISTORY_COPY as COPY } from './history-copy.ts'
import type { MilestoneRow } from './milestones.ts'

const TONES = { ok: 'blue', warn: 'amber', fail: 'red', info: 'neutral' } as const

/** A moment of a chat, or an earlier attempt of its run. */
export const MilestoneItem = ({
  row: { tone, label, at, details, lines },
}: {
  row: MilestoneRow
}) => (
  <Milestone tone={TONES[tone]} title={label} time={formatDateTime(at)}>
    {details && (
      <DisclosureLine title={COPY.details}>
        <p className="py-1 wrap-anywhere">{details}</p>
      </DisclosureLine>
    )}
    <EventLines lines={lines} />
  </Milestone>
)
