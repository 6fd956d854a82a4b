import type { ExecutionVideo } from '@plivan/contract/records/execution.ts'
import type { Media } from '@plivan/contract/records/variant.ts'
import { splitMarkdownMedia } from '../../kit/text/markdown-media.ts'
import { foldRemakes, jobEnded } from '../../work/reading/fold-remakes.ts'
import { adRunItems, type ResultCard } from '../../work/results/result-cards.ts'
import type { JobResultEntry } from './jobs/job-entry.ts'
import { isAdRun, madeItems } from './jobs/job-media.ts'
import { RESULTS_COPY } from './results-copy.ts'

const COPY = RESULTS_COPY.final

export interface FinalCounts {
  ready: number
  videos: number
  photos: number
  skipped: number
  /** The number of failed jobs. The other numbers count pictures and videos. */
  failed: number
  /** Whether at least one of the jobs made ads. */
  adRun: boolean
}

type Counted = Pick<JobResultEntry, 'row' | 'ticket' | 'cards'>

/** Counts what a round of jobs has made. A job that was run again counts once. */
export function finalCounts(
  entries: readonly Counted[],
  videos: readonly ExecutionVideo[] = [],
): FinalCounts {
  const rows = foldRemakes(
    entries.map(({ row }) => row),
    videos,
  )
  const ended = entries.filter(({ row, cards }) => jobEnded(row) || cards.length > 0)
  const ready = ended.flatMap(readyOf)
  const clips = ready.filter((media) => media === 'video').length
  return {
    ready: ready.length,
    videos: clips,
    photos: ready.length - clips,
    skipped: ended.flatMap(({ ticket }) =>
      madeItems(ticket).filter(({ status }) => status === 'skipped'),
    ).length,
    failed: rows.filter(({ state }) => state === 'failed' || state === 'missing').length,
    adRun: ended.some(isAdRun),
  }
}

/**
 * The finished pictures and videos of one job. They are only read from its result if the ticket
 * lists none.
 */
function readyOf({ ticket, cards }: Counted): Media[] {
  const made = madeItems(ticket)
  if (made.length === 0) return cards.flatMap(mediaIn)
  return made
    .filter(({ url, status }) => url && (status === 'done' || status === 'approved'))
    .map(({ media }) => media)
}

function mediaIn(card: ResultCard): Media[] {
  switch (card.kind) {
    case 'images':
      return card.items.map(() => 'image')
    case 'videos':
      return card.items.map(() => 'video')
    case 'markdown': {
      const { images, videos } = splitMarkdownMedia(card.text)
      return [...images.map(() => 'image' as const), ...videos.map(() => 'video' as const)]
    }
    case 'ad_run':
      return adRunItems(card.result)
        .filter(({ item }) => item.status !== 'failed')
        .map(({ item }) => (item.media === 'video' ? 'video' : 'image'))
    case 'meta_insights':
      return []
  }
}

interface CountPart {
  key: 'ready' | 'nothing' | 'videos' | 'photos' | 'skipped' | 'failed'
  text: string
  tone?: 'green' | 'amber'
}

/** The counts in words. */
export function countParts({ ready, videos, photos, skipped, failed, adRun }: FinalCounts) {
  const parts: CountPart[] = []
  if (ready > 0) parts.push({ key: 'ready', text: COPY.ready(ready, adRun), tone: 'green' })
  else parts.push({ key: 'nothing', text: COPY.nothing, ...(failed > 0 && { tone: 'amber' }) })
  if (videos > 0 && photos > 0) {
    parts.push({ key: 'videos', text: COPY.videos(videos) })
    parts.push({ key: 'photos', text: COPY.photos(photos) })
  }
  if (skipped > 0) parts.push({ key: 'skipped', text: COPY.skipped(skipped) })
  if (failed > 0) parts.push({ key: 'failed', text: COPY.failed(failed), tone: 'amber' })
  return parts
}
