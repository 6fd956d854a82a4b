import type { Variant, VariantStatus } from '@plivan/contract/records/variant.ts'
import { MINUTE } from '../../../lib/times.ts'
import { KEYFRAME_STEP } from '../../../work/constants.ts'
import type { TaskVerdict } from '../../../work/record/task-record.ts'
import { REVIEW_COPY } from '../review-copy.ts'

/** Verdicts of the same kind that follow each other within this time are shown as one. */
const VERDICT_WINDOW_MS = MINUTE

type Verdict = 'approve' | 'decline' | 'skip'
type Press = TaskVerdict['press']

/** A verdict of the operator on results, as the chat shows it. */
export interface VerdictBubble {
  press: Press
  step: string
  /** The number of results that the verdict is about. */
  count: number
  /** In epoch milliseconds. */
  at: number
  /** The number of the version that "makeVersion" asked for. */
  version?: number | undefined
}

const PRESSED: Record<Press, Verdict> = {
  approve: 'approve',
  approveAll: 'approve',
  decline: 'decline',
  makeVersion: 'decline',
  skip: 'skip',
}

const GIVEN: Partial<Record<VariantStatus, Verdict>> = {
  approved: 'approve',
  done: 'approve',
  declined: 'decline',
  skipped: 'skip',
}

/**
 * The verdicts on a ticket's results in order of time: those recorded on this computer, and those
 * that only the server knows. Changes that a message of the operator asks for are left out.
 * `isQuoted` identifies them.
 */
export function threadVerdicts(
  variants: readonly Variant[],
  kept: readonly TaskVerdict[],
  isQuoted: (variant: Variant) => boolean = () => false,
): VerdictBubble[] {
  const told = kept.map((verdict) => {
    const { press, step, variantIds, version } = verdict
    return { press, step, count: variantIds.length, at: takenAtOf(verdict, variants), version }
  })
  const others = variants.filter(
    (variant) =>
      GIVEN[variant.status] &&
      !kept.some((press) => covers(press, variant)) &&
      !(variant.status === 'declined' && isQuoted(variant)),
  )
  return [...told, ...verdictGroups(others)].sort((a, b) => a.at - b.at)
}

/**
 * When the verdict was given, by the clock of the service. A press that sent notes is placed above
 * the first of them.
 */
function takenAtOf(
  { press, step, variantIds, at, takenAt }: TaskVerdict,
  variants: readonly Variant[],
) {
  const taken = Date.parse(takenAt ?? at) || 0
  if (press !== 'makeVersion') return taken
  const noted = variants
    .filter(({ id }) => variantIds.includes(id))
    .flatMap(({ feedback }) => feedback.filter((round) => round.step === step))
    .map((round) => Date.parse(round.at) || 0)
    // Leaves out older notes on the same results.
    .filter((time) => Math.abs(time - taken) < VERDICT_WINDOW_MS)
  return Math.min(taken, ...noted)
}

function covers(kept: TaskVerdict, variant: Variant) {
  const { press, step, variantIds } = kept
  const versions = 'versions' in kept ? kept.versions : undefined
  const place = variantIds.indexOf(variant.id)
  if (place < 0 || step !== variant.step || PRESSED[press] !== GIVEN[variant.status]) return false
  return !versions || versions[place] === variant.version
}

function verdictGroups(variants: readonly Variant[]): VerdictBubble[] {
  const groups: VerdictBubble[] = []
  const marks = variants.flatMap(({ status, step, reviewedAt }) => {
    const press = GIVEN[status]
    const at = Date.parse(reviewedAt ?? '') || 0
    return press && at > 0 ? { press, step, at } : []
  })
  for (const { press, step, at } of marks.toSorted((a, b) => a.at - b.at)) {
    const last = groups.at(-1)
    if (last?.press === press && last.step === step && at - last.at <= VERDICT_WINDOW_MS) {
      last.count += 1
      last.at = at
    } else {
      groups.push({ press, step, count: 1, at })
    }
  }
  return groups
}

export function verdictWords({ press, step, count, version }: VerdictBubble) {
  const COPY = REVIEW_COPY.said
  if (press === 'makeVersion') return COPY.makeVersion(version ?? 2)
  return step === KEYFRAME_STEP ? COPY.frames[press](count) : COPY.results[press](count)
}
