import type { TicketExecution } from '@plivan/contract/records/execution.ts'
import { type VideoTally, videoTally } from './video-tally.ts'
import { VIDEOS_COPY } from './videos-copy.ts'

const { overview, strip } = VIDEOS_COPY

/** "3 videos asked for · 2 made · 1 not made" */
export function overviewTitle({ planned, noun, made, notMade, making, waiting }: VideoTally) {
  const parts = [overview.asked(planned, noun), strip.made(made), strip.notMade(notMade)]
  if (making > 0) parts.push(strip.making(making))
  if (waiting > 0) parts.push(strip.waiting(waiting))
  return parts.join(' · ')
}

/** "You asked for 3 · 1 stopped at 14:20 because the credits ran out" */
export function overviewSubtitle(
  { planned, notMade, stop }: VideoTally,
  jobs: number,
  timeZone: string | null,
) {
  const parts = [overview.askedFor(planned)]
  if (jobs > 1) parts.push(overview.groups(jobs))
  if (stop) {
    const time = stop.at === null ? '' : clockIn(timeZone).format(new Date(stop.at))
    const because: Partial<Record<string, string>> = overview.because
    parts.push([overview.stopped(notMade, time), because[stop.reason]].filter(Boolean).join(' '))
  }
  return parts.join(' · ')
}

/** Writes the time of day as `clockTime` does: "9:05", "14:30". */
const CLOCK_LOCALE = 'en-GB'
const CLOCK: Intl.DateTimeFormatOptions = { hour: 'numeric', minute: '2-digit' }
/** Null for a zone that this machine does not know. */
const clocks = new Map<string, Intl.DateTimeFormat | null>()

/** Formats times in the given time zone, or in the zone of this computer when it is unknown. */
export function clockIn(timeZone: string | null) {
  const known = timeZone === null ? null : clocks.get(timeZone)
  const clock = known === undefined && timeZone !== null ? makeClock(timeZone) : known
  return clock ?? new Intl.DateTimeFormat(CLOCK_LOCALE, CLOCK)
}

function makeClock(timeZone: string) {
  let clock: Intl.DateTimeFormat | null = null
  try {
    clock = new Intl.DateTimeFormat(CLOCK_LOCALE, { ...CLOCK, timeZone })
  } catch {
    // The zone of this computer is used instead.
  }
  clocks.set(timeZone, clock)
  return clock
}

/** "2 of 3 videos made", or null for a run that does not report its videos. */
export function videosDoneText(execution: Pick<TicketExecution, 'videos' | 'videosPlanned'>) {
  const tally = videoTally(execution)
  if (!tally) return null
  const { planned, made, noun } = tally
  return made === planned
    ? VIDEOS_COPY.done(made, noun)
    : VIDEOS_COPY.partlyDone(made, planned, noun)
}
