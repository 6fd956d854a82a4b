import { plural } from '../../lib/words.ts'

type Outcome = 'made' | 'stopped' | 'missing'
type OutcomeMedia = 'video' | 'image' | 'other'

export interface ResultCounts {
  kind: string
  total: number
  videos?: number
  approved: number
  waiting: number
  failed: number
  skipped: number
}

/** Texts about tasks, shared by several areas. */
export const TICKET_COPY = {
  clamp: { more: 'Show more', less: 'Show less' },
  failure: {
    allIssues: (count: number) => `All ${plural(count, 'issue')}`,
    details: 'Technical details',
    at: (paths: string) => `at ${paths}`,
  },
  jobs: { outcomes: { point } },
  summary,
}

function point(
  outcome: Outcome,
  media: OutcomeMedia,
  count: number,
  reason?: string | null,
  adRun = true,
) {
  const head = `${plural(count, jobNoun(media, adRun))} ${outcomeWords(outcome, media, count === 1)}`
  return reason ? `${head}: ${reason}` : `${head}.`
}

function jobNoun(media: OutcomeMedia, adRun: boolean) {
  if (media === 'other') return 'job'
  return adRun ? `${media} ad` : media
}

function outcomeWords(outcome: Outcome, media: OutcomeMedia, one: boolean) {
  const were = one ? 'was' : 'were'
  switch (outcome) {
    case 'made':
      return media === 'other' ? 'finished' : `${were} made`
    case 'stopped':
      return `${were} stopped before ${one ? 'it' : 'they'} finished`
    case 'missing':
      return media === 'other' ? 'delivered nothing' : `${were} not delivered`
  }
}

function summary(counts: ResultCounts) {
  const { approved, waiting, failed, skipped } = counts
  return [
    `${readyPart(counts)} ready`,
    approved > 0 && `${approved} approved`,
    waiting > 0 && `${waiting} waiting`,
    failed > 0 && `${failed} could not be made`,
    skipped > 0 && `${skipped} skipped`,
  ]
    .filter(Boolean)
    .join(' · ')
}

function readyPart({ kind, total, videos = 0 }: ResultCounts) {
  switch (kind) {
    case 'video':
    case 'image':
      return plural(total, kind)
    case 'keyFrames':
      return `Key frames of ${plural(total, 'video')}`
    case 'mixed':
      return `${plural(videos, 'video')} and ${plural(total - videos, 'image')}`
    default:
      return plural(total, 'item')
  }
}
