import { Spinner } from '../progress/spinner.tsx'
import type { LivePlayback } from './live-playback.ts'

type PlayerSpinnerProps = Pick<LivePlayback, 'duration' | 'failed' | 'paused' | 'waiting'>

/** Turns on a video that has nothing to show yet, or has run out of it. */
export const PlayerSpinner = ({ duration, failed, paused, waiting }: PlayerSpinnerProps) =>
  !failed &&
  (duration === 0 || (waiting && !paused)) && (
    <Spinner
      size="lg"
      tone="current"
      // A jump to another place takes a moment too, and needs no sign.
      className="pointer-events-none absolute inset-0 m-auto text-white transition-opacity delay-300 starting:opacity-0"
    />
  )
