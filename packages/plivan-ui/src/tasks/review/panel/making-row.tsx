import { isJobTicket, type Ticket } from '@plivan/contract/records/ticket.ts'
import { variantKeyframes } from '@plivan/contract/records/variant.ts'
import { usePlivan } from '../../../core/store/plivan-store.ts'
import { Icon } from '../../../kit/look/icon.tsx'
import { CdnImg } from '../../../kit/media/cdn-img.tsx'
import { Progress } from '../../../kit/progress/progress.tsx'
import { useServerNow } from '../../../kit/watch/now.ts'
import { GENERATING_CLOCK_MS } from '../../../work/constants.ts'
import { runRead } from '../../../work/jobs/run-read.ts'
import { useShownProgress } from '../../../work/jobs/shown-progress.ts'
import { runningLine } from '../../../work/reading/running-line.ts'
import { progressTarget } from '../../../work/runs/progress.ts'
import type { PanelCard } from './panel-model.ts'
import { resultName } from './result-words.ts'
import { VideoCounts } from './video-counts.tsx'

const PICTURES_MAX = 4

/** The results that one run is making, and the progress of the run. */
export function MakingRow({ ticket, cards }: { ticket: Ticket; cards: readonly PanelCard[] }) {
  const percent = useRunPercent(ticket.id)
  const now = useServerNow(GENERATING_CLOCK_MS)
  // The chat shows the progress of its own run below all messages, so only jobs need it here.
  const isJob = isJobTicket(ticket)
  const names = cards.map(({ variant }) => resultName(variant)).join(', ')
  return (
    <li className="flex items-center gap-3" data-making={ticket.id}>
      <span className="flex shrink-0 gap-1">
        {cards.slice(0, PICTURES_MAX).map(({ variant, related }) => {
          const before = related.findLast(({ url }) => url)
          const picture = variantKeyframes(variant)[0]?.url ?? before?.url
          const shape = 'size-[38px] rounded-6 bg-glass-2'
          return picture ? (
            <CdnImg
              key={variant.id}
              src={picture}
              alt=""
              drawn={38}
              className={`${shape} object-cover`}
            />
          ) : (
            <span key={variant.id} className={`${shape} grid place-items-center text-ink-4`}>
              <Icon name={variant.media} size={14} />
            </span>
          )
        })}
      </span>
      <div className="flex min-w-0 flex-1 flex-col gap-1.5">
        <div className="flex min-w-0 items-baseline gap-2 text-13">
          <span className="min-w-0 shrink truncate font-medium text-ink-1" title={names}>
            {names}
          </span>
          <span className="min-w-0 flex-1 truncate text-ink-3">
            {isJob && runningLine(ticket, now)}
          </span>
          {percent !== null && <span className="text-ink-2 tabular-nums">{percent}%</span>}
        </div>
        {percent !== null && <Progress value={percent} label={names} />}
        {cards.length > 1 && <VideoCounts execution={ticket.execution} />}
      </div>
    </li>
  )
}

/** Null while the board does not hold the run, or while the run makes nothing. */
function useRunPercent(ticketId: string) {
  const card = usePlivan(({ tickets }) => tickets[ticketId])
  const now = useServerNow(GENERATING_CLOCK_MS)
  const read = card && runRead(card)
  const target = read ? progressTarget(card, read.status, now) : 0
  const shown = useShownProgress(ticketId, target)
  return read && read.status !== 'ready' ? Math.round(shown) : null
}
