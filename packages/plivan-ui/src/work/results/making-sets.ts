import type { TicketSummary } from '@plivan/contract/records/ticket.ts'
import type { Media } from '@plivan/contract/records/variant.ts'
import type { AccountData } from '../../core/store/plivan-state.ts'
import { MAKING_STORYBOARD_FRAMES, VIDEO_LAST_GATE } from '../constants.ts'
import { PLIVAN_LABEL } from '../reading/job-source.ts'
import { type Frame, frameOf, standingResults } from './frames.ts'
import { videoSeconds } from './ticket-media.ts'

/** The videos of one run that wait for the operator, drawn as a storyboard. */
export interface MakingSet {
  id: string
  number: number
  title: string
  /** Whether the run waits at its key frames or at the finished videos. */
  stop: 'frames' | 'videos'
  videos: number
  total: number
  approved: number
  /** The first frames, as many as a storyboard shows. */
  frames: Frame[]
  all: Frame[]
  seconds: number | null
  fromPlivan: boolean
  at: string
  startedAt: string
  /** Set on a card for one key frame: the video that it belongs to, with its position from 1. */
  video?: { id: string; name: string; position: number; of: number }
}

/** The runs that wait for a review, the latest first. */
export const makingSets = (tickets: AccountData['tickets'] | readonly TicketSummary[]) =>
  Object.values(tickets)
    .sort((a, b) => b.number - a.number)
    .flatMap((ticket) => makingSetOf(ticket) ?? [])
    .sort((a, b) => newestFirst(a.startedAt, b.startedAt))

export function makingSetOf(ticket: TicketSummary): MakingSet | null {
  const { id, number, title, execution, updatedAt } = ticket
  const all = gateFrames(ticket).map(frameOf)
  if (execution.status !== 'waiting_review' || all.length === 0) return null
  return {
    id,
    number,
    title,
    stop: execution.gate === VIDEO_LAST_GATE ? 'videos' : 'frames',
    videos: all.length,
    total: all.length,
    approved: all.filter(({ approved }) => approved).length,
    frames: all.slice(0, MAKING_STORYBOARD_FRAMES),
    all,
    seconds: videoSeconds(ticket.params),
    fromPlivan: ticket.labels.includes(PLIVAN_LABEL),
    at: updatedAt,
    startedAt: runStartedAt(ticket),
  }
}

/** The results at the run's gate, or all results if the run has no gate. */
export const gateFrames = (
  { variants, execution: { gate } }: Pick<TicketSummary, 'variants' | 'execution'>,
  media: Media = 'video',
) =>
  standingResults(
    variants.filter((variant) => variant.media === media && (!gate || variant.step === gate)),
  )

/** When the current round started: with its request, or with the approval of its plan. */
export function runStartedAt({ createdAt, latestRequest, planApprovedAt }: TicketSummary) {
  let started = createdAt
  for (const time of [latestRequest?.createdAt, planApprovedAt]) {
    const isReadable = time && !Number.isNaN(Date.parse(time))
    if (isReadable && !(Date.parse(time) <= Date.parse(started))) started = time
  }
  return started
}

/** Invalid times come last. */
export const newestFirst = (a: string, b: string) => (Date.parse(b) || 0) - (Date.parse(a) || 0)

/** Returns one card for each key frame that still needs approval. Finished videos share one card. */
export function makingCards(set: MakingSet): MakingSet[] {
  if (set.stop === 'videos') return [set]
  return set.all.flatMap((frame, place) => {
    const { id, name, approved } = frame
    if (approved) return []
    const video = { id, name, position: place + 1, of: set.all.length }
    return { ...set, videos: 1, total: 1, approved: 0, frames: [frame], all: [frame], video }
  })
}

export function makingTotals(sets: readonly MakingSet[]) {
  const totals = { videos: 0, approved: 0, total: 0, framesApproved: 0 }
  for (const { stop, videos, approved, total } of sets) {
    totals.videos += videos
    totals.approved += approved
    totals.total += total
    // The key frames of finished videos are all approved.
    totals.framesApproved += stop === 'videos' ? total : approved
  }
  return totals
}
