import type { SuggestionView } from '../../suggestions/engine/suggestion.ts'
import {
  ADD_LOVE_LETTERS,
  ADD_UNBOXING,
  RAISE_BUDGET,
  RESUME_CAMPAIGN,
  TURN_ON_FLOW,
} from './changes.ts'
import type { SuggestionContext, SuggestionDefinition, SuggestionDraft } from './definition.ts'
import { PAUSE_LOSERS, RESUME_WINNER } from './losers-and-winners.ts'
import {
  BLACK_FRIDAY_IMAGES,
  CHRISTMAS_IMAGES,
  effectsOf,
  HALLOWEEN_VIDEOS,
  REMAKE_UNBOXING,
} from './tasks.ts'

/** A suggestion's card, as the pages show it. */
export type MockSuggestionView = SuggestionView &
  Omit<SuggestionDraft, 'does'> &
  Pick<SuggestionDefinition, 'occ'>

/** All suggestions of the sample shop, in display order. */
export const DEFINITIONS: readonly SuggestionDefinition[] = [
  PAUSE_LOSERS,
  RESUME_WINNER,
  REMAKE_UNBOXING,
  HALLOWEEN_VIDEOS,
  TURN_ON_FLOW,
  RAISE_BUDGET,
  ADD_UNBOXING,
  ADD_LOVE_LETTERS,
  RESUME_CAMPAIGN,
  BLACK_FRIDAY_IMAGES,
  CHRISTMAS_IMAGES,
]

export const definition = (wanted: string) => DEFINITIONS.find(({ id }) => id === wanted)

/** Undefined if there is nothing to suggest. */
export function viewOf(
  { id, occ, act, get, pics }: SuggestionDefinition,
  context: SuggestionContext,
): MockSuggestionView | undefined {
  const draft = get(context)
  if (!draft) return undefined
  const { does, task, credits = 0 } = draft
  return {
    ...draft,
    id,
    does: does ?? (task ? effectsOf(task, credits) : []),
    direct: act !== undefined,
    ...(occ !== undefined && { occ }),
    pics: pics(context, draft),
    dismissing: false,
  }
}
