import type { Tentpole } from '../../calendar/month/calendar-item.ts'
import { daysUntil } from '../../calendar/month/dates.ts'
import type { RetargetingSnapshot } from '../../flows/entry/snapshot.ts'
import type { SuggestionPicture, SuggestionView } from '../../suggestions/engine/suggestion.ts'
import type { MockAccount } from '../campaigns/campaigns-store.ts'
import type { CreativePerf } from '../home/creative-perf.ts'

/** The current state of the sample shop. */
export interface SuggestionContext {
  campaigns: MockAccount
  retargeting: Pick<RetargetingSnapshot, 'flows' | 'status'>
  calendar: { tentpoles: readonly Tentpole[] }
  perf: readonly CreativePerf[]
  now: Date
}

interface Creatives {
  /** A product of the sample shop. */
  product: string
  /** The number of creatives to make. */
  n: number
  theme?: string
}

/** The request for a chat that makes creatives. */
export interface CreativeTask {
  title: string
  desc: string
  spec: Creatives &
    ({ kind: 'video'; vtype: string; voice: string; len: number } | { kind: 'image'; look: string })
}

/** The texts and figures of a card. */
export interface SuggestionDraft extends Omit<
  SuggestionView,
  'id' | 'does' | 'direct' | 'pics' | 'dismissing'
> {
  /** Undefined if a creative has to be made, which `task` describes. */
  does?: readonly string[]
  /** An example that is shown next to the card. */
  ex?: string
  occasion?: string
  credits?: number
  task?: CreativeTask
}

export interface SuggestionDefinition {
  id: string
  /** The occasion that the suggestion prepares for. */
  occ?: string
  /** Returns undefined if there is nothing to suggest. */
  get: (context: SuggestionContext) => SuggestionDraft | undefined
  pics: (context: SuggestionContext, draft: SuggestionDraft) => SuggestionPicture[]
  /**
   * Makes the change in the sample shop, and returns the function that undoes it. Undefined if a
   * creative has to be made instead.
   */
  act?: (context: SuggestionContext) => (() => void) | undefined
}

/** A figure in bold with a caption below it. */
export type Stat = SuggestionDraft['stats'][number]

export const perfOf = ({ perf }: SuggestionContext, creativeId: string) =>
  perf.find(({ id }) => id === creativeId)

/** The number of days until an occasion, or `otherwise` if it is not on the calendar. */
export function daysTo(
  { calendar, now }: SuggestionContext,
  tentpoleId: string,
  otherwise: number,
) {
  const tentpole = calendar.tentpoles.find(({ id }) => id === tentpoleId)
  return tentpole ? daysUntil(tentpole.d, now) : otherwise
}

export const example = (ex: string, cap: string): SuggestionPicture => ({ ex, cap })
export const drawing = (art: string, cap: string): SuggestionPicture => ({ art, cap })
