import { Spinner } from '../progress/spinner.tsx'
import type { LivePlayback } from './live-playback.ts'

type PlayerSpinnerProps = Pick<LivePlayback, 'duration' | 'failed' | 'paused' | 'waiting'>

/** Shown until a video has loaded, and while it is buffering. */
export const PlayerSpinner = ({ duration, failed, paused, waiting }: PlayerSpinnerProps) =>
  !failed &&
  (duration === 0 || (waiting && !paused)) && (
    <Spinner
      size="lg"
      tone="current"
      // Appears with a delay, since a short seek needs no spinner.
      className="pointer-events-none absolute inset-0 m-auto text-white transition-opacity delay-300 starting:opacity-0"
    />
  )
