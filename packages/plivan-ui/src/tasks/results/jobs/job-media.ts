import type { Ticket } from '@plivan/contract/records/ticket.ts'
import { splitMarkdownMedia } from '../../../kit/text/markdown-media.ts'
import type { ResultCard } from '../../../work/results/result-cards.ts'
import { isProductSample } from '../../../work/runs/steps.ts'
import type { JobResultEntry } from './job-entry.ts'

export type JobMedia = 'video' | 'image' | 'other'
export type JudgedJob = Pick<JobResultEntry, 'ticket' | 'cards' | 'label'>

const VIDEO_WORDS = /\b(?:videos?|clips?|reels?|ugc)\b/i
const IMAGE_WORDS = /\b(?:images?|pictures?|photos?|stills?|banners?)\b/i
/** The steps of a run that makes ads. A key may end in a number. */
const AD_RUN_STEP =
  /^(?:product_read|product_research|product_brief|product_samples|research|design|images|keyframes|videos)(?:-\d+)?$/
const SKILL_STEP = /^step-\d+-/

export const madeItems = (ticket: Pick<Ticket, 'variants'> | null) =>
  (ticket?.variants ?? []).filter((variant) => !isProductSample(variant))

/** What a job was meant to make, even if it made nothing. */
export function jobMedia({ ticket, cards, label }: JudgedJob): JobMedia {
  const made = madeItems(ticket)
  const has = (kind: ResultCard['kind']) => cards.some((card) => card.kind === kind)
  if (made.some(({ media }) => media === 'video')) return 'video'
  if (made.length > 0) return 'image'
  const hasVideos = cards.some((card) => card.kind === 'videos' && card.items.length > 0)
  if (hasVideos || VIDEO_WORDS.test(label)) return 'video'
  return has('images') || has('ad_run') || IMAGE_WORDS.test(label) ? 'image' : 'other'
}

export function isAdRun({ ticket, cards }: Omit<JudgedJob, 'label'>) {
  if (cards.some(({ kind }) => kind === 'ad_run') || madeItems(ticket).length > 0) return true
  const steps = ticket?.execution.steps ?? []
  if (steps.some(({ key }) => AD_RUN_STEP.test(key))) return true
  if (steps.some(({ key }) => SKILL_STEP.test(key))) return false
  return !cards.some(({ kind }) => kind === 'images' || kind === 'videos')
}

export function delivered(job: JudgedJob) {
  const media = jobMedia(job)
  return (
    job.cards.some((card) => hasOutput(card, media)) ||
    madeItems(job.ticket).some(
      ({ url, status }) => url && (status === 'done' || status === 'approved'),
    )
  )
}

/** Text alone does not count as output for a job that should make videos or pictures. */
function hasOutput(card: ResultCard, media: JobMedia) {
  switch (card.kind) {
    case 'images':
    case 'videos':
      return card.items.length > 0
    case 'markdown': {
      if (media === 'other') return true
      const { images, videos } = splitMarkdownMedia(card.text)
      return images.length + videos.length > 0
    }
    case 'ad_run':
    case 'meta_insights':
      return true
  }
}
