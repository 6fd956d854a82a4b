import type { Plan, PlanReference, PlanStep } from '@plivan/contract/records/plan.ts'
import type { Json } from '@plivan/contract/records/shared.ts'
import { listOf } from '../../work/results/json-fields.ts'
import { brandAdWords } from '../entry/brand-ad-words.ts'
import { planVideoSteps, type VideoRange } from '../model/plans/plan-cost.ts'
import { PLAN_COPY as COPY } from './plan-copy.ts'

/** The reference that one video of a plan follows. */
export interface MadeLikeLine {
  /** The subject of the line in the server's notation, such as "video:2". */
  for: string
  /** The same subject in words, such as "Video 2". */
  who: string
  text: string
}

const VIDEO_PREFIX = 'video:'

/** The references that the videos of a plan follow, in the order of the videos. */
export function madeLikeLines(
  { references, planSteps }: Pick<Plan, 'references' | 'planSteps'>,
  undecided = false,
): MadeLikeLine[] {
  const lines = new Map<string, MadeLikeLine>()
  for (const line of [
    ...planReferenceLines(references),
    ...planFollowedLines(planSteps),
    ...planStepLines(planSteps, undecided),
  ]) {
    if (!lines.has(line.for)) lines.set(line.for, line)
  }
  return [...lines.values()].sort((a, b) => placeOf(a) - placeOf(b))
}

/** Lines without a particular video come last. */
const placeOf = (line: MadeLikeLine) => videoNumber(line.for) ?? Number.MAX_SAFE_INTEGER

function videoNumber(subject: string) {
  const number = subject.startsWith(VIDEO_PREFIX) ? Number(subject.slice(VIDEO_PREFIX.length)) : NaN
  return Number.isInteger(number) ? number : null
}

function lineFor(subject: string, text: string): MadeLikeLine {
  const number = videoNumber(subject)
  return { for: subject, who: number === null ? subject : COPY.video(number), text }
}

/** A reference that the run actually followed takes precedence over the planner's choice. */
function planReferenceLines(references: readonly PlanReference[]) {
  const kept = new Map<string, PlanReference>()
  for (const reference of references) {
    const held = kept.get(reference.for)
    if (!held || (reference.source === 'run' && held.source !== 'run')) {
      kept.set(reference.for, reference)
    }
  }
  return [...kept.values()].map((reference) => {
    const { brand, format, hook, daysRunning, versions } = reference
    const tail = [
      daysRunning !== null && daysRunning >= 0 && COPY.daysRunning(daysRunning),
      versions !== null && versions >= 1 && COPY.versions(versions),
    ]
    const words = [brandAdWords(brand, format, hook), tail.filter(Boolean).join(', ')]
    return lineFor(reference.for, words.filter(Boolean).join(' · '))
  })
}

/** The videos that follow the operator's own clips. */
const planFollowedLines = (planSteps: readonly PlanStep[]) =>
  planVideoSteps(planSteps).flatMap((range) => {
    const names = namesIn(range.args.follow_from_attachments)
    return names.length > 0 ? linesOf(range, COPY.ownVideo(names.join(', '))) : []
  })

const namesIn = (value: Json | undefined) =>
  listOf(value).flatMap((entry) => {
    const name = typeof entry === 'object' && !Array.isArray(entry) ? entry?.name : entry
    return typeof name === 'string' && name ? name : []
  })

const planStepLines = (planSteps: readonly PlanStep[], undecided: boolean) =>
  planVideoSteps(planSteps).flatMap((range) => {
    const { args } = range
    const follows = [
      args.follow_from_attachments,
      args.copy_from_attachments,
      args.copy_from_ads,
    ].some((list) => listOf(list).length > 0)
    if (follows || args.mode === 'copy_winners') return []
    if (args.mode === 'invent_new') return linesOf(range, COPY.newIdea)
    return undecided ? linesOf(range, COPY.undecided) : []
  })

const linesOf = ({ start, videos }: VideoRange, text: string) =>
  Array.from({ length: videos }, (_, place) => lineFor(`${VIDEO_PREFIX}${start + place}`, text))
