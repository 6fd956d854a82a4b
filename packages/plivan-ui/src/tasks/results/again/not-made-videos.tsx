import type { ExecutionVideo } from '@plivan/contract/records/execution.ts'
import type { Ticket } from '@plivan/contract/records/ticket.ts'
import { StatusDot } from '../../../kit/progress/status-dot.tsx'
import { videoReasonLine } from '../../../work/runs/video-failure.ts'
import { RESULTS_COPY } from '../results-copy.ts'
import { MakeAgainButton, videoName } from './make-again-button.tsx'
import { canMakeVideoAgain, notMadeLines, useMakeAgain } from './make-again.ts'

const COPY = RESULTS_COPY.notMade

const TONES = { made: 'green', making: 'blue', not_made: 'neutral' } as const

interface NotMadeVideosProps {
  parent: Ticket
  /** Whether the chat is archived. */
  disabled?: boolean
}

/** The videos that a round did not make, each with the reason and a button to make it. */
export function NotMadeVideos({ parent, disabled = false }: NotMadeVideosProps) {
  const { busy, isRunning, makeAgain } = useMakeAgain(parent)
  const lines = notMadeLines(parent.execution.videos ?? [], parent.jobs)
  if (lines.length === 0) return null
  const isDone = lines.every(({ state }) => state === 'made')
  return (
    <section aria-label={COPY.label} className="flex min-w-0 flex-col gap-1">
      <h4 className="text-13 font-semibold">{isDone ? COPY.allMade : COPY.heading}</h4>
      <ul className="flex flex-col">
        {lines.map((video) => (
          <li key={video.index} className="flex min-h-10 items-center gap-2.5 text-13">
            <StatusDot tone={TONES[video.state]} />
            <span className="min-w-0 flex-1">
              <span className="font-medium">{videoName(video)}</span>
              {video.state === 'not_made' && (
                <span className="text-ink-3">{` · ${videoReasonLine(video, parent.execution)}`}</span>
              )}
            </span>
            {canMakeVideoAgain(parent, video) ? (
              <MakeAgainButton
                video={video}
                busy={busy === video.index}
                disabled={disabled || isRunning}
                onPress={makeAgain}
              />
            ) : (
              <StateWord state={video.state} />
            )}
          </li>
        ))}
      </ul>
    </section>
  )
}

function StateWord({ state }: Pick<ExecutionVideo, 'state'>) {
  if (state === 'making') return <span className="text-blue-text">{COPY.making}</span>
  return state === 'made' && <span className="text-green-text">{`✓ ${COPY.made}`}</span>
}
