import type { Plan, PlanStep } from '@plivan/contract/records/plan.ts'
import type { Ticket } from '@plivan/contract/records/ticket.ts'
import type { Media } from '@plivan/contract/records/variant.ts'
import { isProposed } from '../../../core/store/ticket-needs.ts'

const VIDEO_WORDS = /video|clip|film/i
const IMAGE_WORDS = /image|picture|photo/i

/** The kind of media that a step of a plan makes, or null if it does not say. */
export function kindOf({ args, skill, label }: Pick<PlanStep, 'args' | 'skill' | 'label'>) {
  const { media } = args
  return media === 'video' || media === 'image' ? media : (kindIn(skill) ?? kindIn(label))
}

function kindIn(words: string): Media | null {
  if (VIDEO_WORDS.test(words)) return 'video'
  return IMAGE_WORDS.test(words) ? 'image' : null
}

/** The kind of media that a plan makes, taken from the first paid step that names one. */
export const planKind = (plan: Pick<Plan, 'planSteps'> | null | undefined) =>
  plan?.planSteps.filter(({ cost }) => cost === 'paid').flatMap((step) => kindOf(step) ?? [])[0] ??
  null

export const latestApprovedPlan = (plans: readonly Plan[]) =>
  plans.findLast(({ status }) => status === 'approved') ?? null

/**
 * The plan of the latest run. A run that started automatically may have a plan that was never
 * approved. A change to ads runs without a plan.
 */
export const planOfRun = (plans: readonly Plan[], adChange?: Ticket['adChange']) =>
  latestApprovedPlan(plans) ?? (adChange ? null : (plans.findLast(isProposed) ?? null))
