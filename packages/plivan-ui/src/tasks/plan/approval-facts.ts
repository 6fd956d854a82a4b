import { num } from '../../lib/figures.ts'
import { plural } from '../../lib/words.ts'
import { countIn, type PlanCost, type Price } from '../model/plans/plan-cost.ts'

type ApprovalKind = 'both' | 'frames' | 'video' | 'image' | 'plan'

/** The kind of work that an approval starts. */
export function approvalKind({ parts }: PlanCost, framesFirst = false): ApprovalKind {
  const hasVideos = countIn(parts, 'video') > 0
  if (countIn(parts, 'image') > 0) return hasVideos ? 'both' : 'image'
  if (!hasVideos) return 'plan'
  return framesFirst ? 'frames' : 'video'
}

export interface Fact {
  key: 'videos' | 'seconds' | 'per-video' | 'images' | 'per-image' | 'no-new-credits'
  text: string
}

const FACTS = {
  seconds: (seconds: number, videos: number) => `${seconds} s${videos === 1 ? '' : ' each'}`,
  perVideo: (credits: number) => `${num(credits)} credits a video`,
  perImage: (credits: number) => `${num(credits)} credits a picture`,
  noNewCredits: 'no new credits',
}

/** What the approval makes, and at what price. */
export function approvalFacts({ parts }: PlanCost, price: Price): Fact[] {
  const facts: Fact[] = []
  const videos = parts.filter(({ kind }) => kind === 'video')
  const images = countIn(parts, 'image')
  if (videos.length > 0) {
    facts.push({ key: 'videos', text: plural(countIn(videos, 'video'), 'video') })
    facts.push(...secondsFact({ parts: videos }, countIn(videos, 'video')))
    const each = shared(videos.map(({ seconds }) => price('video', 1, seconds)))
    if (each) facts.push({ key: 'per-video', text: FACTS.perVideo(each) })
  }
  if (images > 0) {
    facts.push({ key: 'images', text: plural(images, 'picture') })
    const each = price('image', 1, null)
    if (each > 0) facts.push({ key: 'per-image', text: FACTS.perImage(each) })
  }
  return facts
}

/** The facts about approving results that wait for a review. Their videos are already paid for. */
export const gateFacts = (videos: number, { parts }: Pick<PlanCost, 'parts'>): Fact[] => [
  { key: 'videos', text: plural(videos, 'video') },
  ...secondsFact({ parts }, videos),
  { key: 'no-new-credits', text: FACTS.noNewCredits },
]

function secondsFact({ parts }: Pick<PlanCost, 'parts'>, videos: number): Fact[] {
  const seconds = shared(parts.filter(({ kind }) => kind === 'video').map((part) => part.seconds))
  return seconds ? [{ key: 'seconds', text: FACTS.seconds(seconds, videos) }] : []
}

/** The value that all entries share, or null. */
function shared<Value>(values: readonly Value[]): Value | null {
  const [first] = values
  return first !== undefined && values.every((value) => value === first) ? first : null
}
