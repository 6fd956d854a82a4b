import type { ExecutionVideo } from '@plivan/contract/records/execution.ts'
import { Button } from '../../../kit/buttons/button.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { Spinner } from '../../../kit/progress/spinner.tsx'
import { num } from '../../../lib/figures.ts'
import { RESULTS_COPY } from '../results-copy.ts'

const COPY = RESULTS_COPY.notMade

interface MakeAgainButtonProps {
  video: ExecutionVideo
  busy: boolean
  disabled: boolean
  onPress: (video: ExecutionVideo) => void
}

/** A button that makes one missing video, labelled with its price. */
export const MakeAgainButton = ({ video, busy, disabled, onPress }: MakeAgainButtonProps) => (
  <Button
    size="sm"
    cost={video.creditsAgain ? num(video.creditsAgain) : undefined}
    disabled={disabled || busy}
    aria-busy={busy}
    title={(video.creditsAgain ? COPY.makeAgainName : COPY.makeAgainFree)(videoName(video))}
    onClick={() => onPress(video)}
  >
    {busy ? <Spinner size="sm" tone="current" /> : <Icon name="refresh" />}
    {COPY.makeAgain}
  </Button>
)

export const videoName = ({ name, index }: Pick<ExecutionVideo, 'name' | 'index'>) =>
  name || `#${index}`
