import type { Ticket, TicketSummary } from '@plivan/contract/records/ticket.ts'
import type { Media } from '@plivan/contract/records/variant.ts'
import { HOUR, MINUTE } from '../../lib/times.ts'
import type { JobStatus } from '../jobs/job-status.ts'
import { ticketMediaOf } from '../results/ticket-media.ts'
import { type Band, bandKeys, bandStartedAt, liveBandOf } from './run-bands.ts'
import { stepBase } from './steps.ts'

interface Stretch {
  from: number
  to: number
}

/** The section of the progress bar that each part of a run fills, in percent. */
const BANDS = {
  writing: { from: 2, to: 2 },
  asking: { from: 5, to: 5 },
  planning: { from: 5, to: 20 },
  frames: { from: 20, to: 45 },
  awaiting_frames: { from: 45, to: 45 },
  rendering: { from: 45, to: 98 },
  ready: { from: 100, to: 100 },
} as const satisfies Record<string, Stretch>

/** How long a run takes, used until the account has finished runs of its own. */
const DEFAULT_MINUTES: Record<Media, number> = { video: 12, image: 4 }
/** Elapsed time alone fills a band only up to this share. */
const TIME_CAP = 0.9

/**
 * The progress of a run, in percent. `usualMinutes` is how long the account's runs of this kind
 * usually take.
 */
export function progressTarget(
  ticket: TicketSummary,
  status: JobStatus,
  now: number,
  usualMinutes?: number | null,
) {
  const kind = ticketMediaOf(ticket) ?? 'video'
  if (status === 'failed' || status === 'waiting_input' || status === 'awaiting_review') {
    return BANDS[liveBandOf(ticket, kind)].from
  }
  const { from, to } = BANDS[status]
  if (status !== 'planning' && status !== 'frames' && status !== 'rendering') return from
  const fraction = Math.max(
    stepFraction(ticket, kind, status),
    countFraction(ticket),
    timeFraction(ticket, kind, status, now, usualMinutes),
  )
  return from + (to - from) * Math.min(Math.max(fraction, 0), 1)
}

/** The lowest percentage that is shown for a status. */
export const progressFloor = (status: JobStatus) =>
  status === 'failed' || status === 'waiting_input' || status === 'awaiting_review'
    ? 0
    : BANDS[status].from

/** How much of the current step is done at a shown percentage, from 0 to 1. */
export function stepFill(status: JobStatus, shown: number) {
  if (status !== 'planning' && status !== 'frames' && status !== 'rendering') return 0
  const { from, to } = BANDS[status]
  return Math.min(Math.max((shown - from) / (to - from), 0), 1)
}

function stepFraction(ticket: Ticket, kind: Media, band: Band) {
  const keys = bandKeys(ticket, kind, band)
  const passed = keys.indexOf(stepBase(ticket.execution.step ?? ''))
  return passed < 0 ? 0 : passed / keys.length
}

/** At "Draw the key frames: 2 of 3", one of three is done. */
function countFraction({ execution }: Ticket) {
  const [, item, total] = /\b(\d+)\s*(?:of|\/)\s*(\d+)\b/.exec(execution.progress ?? '') ?? []
  return Number(total) > 0 ? (Number(item) - 1) / Number(total) : 0
}

function timeFraction(
  ticket: TicketSummary,
  kind: Media,
  band: Band,
  now: number,
  usualMinutes?: number | null,
) {
  const elapsed = now - (bandStartedAt(ticket, band) ?? now)
  const { from, to } = BANDS[band]
  const usual = (usualMinutes ?? DEFAULT_MINUTES[kind]) * MINUTE * ((to - from) / 100)
  return elapsed > 0 && usual > 0 ? Math.min(TIME_CAP, 1 - Math.exp(-elapsed / usual)) : 0
}

/** The median length of the account's finished runs of a kind, or null without any. */
export function usualRunMinutes(tickets: readonly Ticket[], kind: Media) {
  const lengths = tickets
    .filter((ticket) => ticket.execution.status === 'done' && ticketMediaOf(ticket) === kind)
    .flatMap(({ execution: { startedAt, finishedAt } }) => {
      const length = Date.parse(finishedAt ?? '') - Date.parse(startedAt ?? '')
      // A longer run has mostly waited for the operator, so it is left out.
      return length > 0 && length <= HOUR ? length / MINUTE : []
    })
    .sort((a, b) => a - b)
  const upper = lengths[Math.floor(lengths.length / 2)]
  const lower = lengths[Math.floor((lengths.length - 1) / 2)]
  return upper === undefined || lower === undefined
    ? null
    : Math.max(Math.round((lower + upper) / 2), 1)
}
