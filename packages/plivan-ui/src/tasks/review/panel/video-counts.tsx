import type { TicketExecution } from '@plivan/contract/records/execution.ts'
import { Icon, type IconName } from '../../../kit/look/icon.tsx'
import { cn } from '../../../lib/cn.ts'
import { videoTally } from '../../../work/runs/video-tally.ts'
import { VIDEOS_COPY } from '../../../work/runs/videos-copy.ts'

const COPY = VIDEOS_COPY.strip

type Group = 'made' | 'notMade' | 'making' | 'waiting'

const LOOKS: Record<Group, { icon: IconName; tone: string; isAlwaysShown: boolean }> = {
  made: { icon: 'check', tone: 'text-green-text', isAlwaysShown: true },
  notMade: { icon: 'x', tone: 'text-red-text', isAlwaysShown: true },
  making: { icon: 'refresh', tone: 'text-blue-text', isAlwaysShown: false },
  waiting: { icon: 'clock', tone: 'text-ink-3', isAlwaysShown: false },
}

const GROUPS: readonly Group[] = ['made', 'notMade', 'making', 'waiting']

/** "3 videos: 1 made, 0 not made, 2 being made" */
export function VideoCounts({ execution }: { execution: TicketExecution }) {
  const tally = videoTally(execution)
  if (!tally) return null
  return (
    <div
      data-slot="video-counts"
      className="flex flex-wrap items-center gap-x-3 gap-y-1 text-12 text-ink-3 tabular-nums"
    >
      {COPY.label(tally.planned, tally.noun)}
      {GROUPS.map((group) => {
        const { icon, tone, isAlwaysShown } = LOOKS[group]
        const count = tally[group]
        return (
          (isAlwaysShown || count > 0) && (
            <span key={group} className={cn('inline-flex items-center gap-1', count > 0 && tone)}>
              <Icon name={icon} size={12} />
              {COPY[group](count)}
            </span>
          )
        )
      })}
    </div>
  )
}
