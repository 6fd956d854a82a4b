import type { SuggestionChange } from './change.ts'

const RULE_IDS = ['sg-leak', 'sg-win', 'sg-dup', 'sg-budget', 'sg-trim'] as const
export type RuleId = (typeof RULE_IDS)[number]

/** Whether the id belongs to a rule, not to a suggestion of the sample shop. */
export const isRealSuggestionId = (id: string): id is RuleId => RULE_IDS.some((rule) => rule === id)

/** One proposal. Each rule makes at most one, for all the ads that it finds. */
export interface SuggestionRule {
  /**
   * The id of the rule. To tell whether two proposals are about the same ads, compare their
   * objects.
   */
  id: RuleId
  view: SuggestionView
  change: SuggestionChange
  subject: SuggestionSubject
  /** The campaign of the first budget that is lowered. */
  campaignId?: string
}

/**
 * What the autonomy levels judge. `limit` is the amount up to which the level "act" needs no
 * approval.
 */
export type SuggestionSubject = { limit?: number } & (
  | {
      kind: 'campaign'
      /** Set when ads are turned on, which spends money. */
      on?: true
      /** Whether all of the ads have a creative to show. */
      creative?: boolean
      /** The daily budget of the ad sets concerned, if known. */
      daily?: number
    }
  | { kind: 'budget'; from?: number; to?: number }
)

export interface SuggestionItem {
  id: string
  name: string
  reason: string
  /** The page of its campaign. */
  where?: string | undefined
}

export interface SuggestionPicture {
  cap: string
  /** Set only in the sample shop: the name of a drawing or of an example ad. */
  art?: string | undefined
  ex?: string | undefined
  url?: string | undefined
}

/** What the card of a proposal shows. */
export interface SuggestionView {
  id: string
  title: string
  why: string
  /** Explains how the rule judges ads. */
  how?: string | undefined
  /** The label of the button that accepts the proposal. */
  verb: string
  items?: readonly SuggestionItem[] | undefined
  num: string
  numSub: string
  stats: readonly (readonly [figure: string, words: string])[]
  does: readonly string[]
  done?: string | undefined
  toast?: string | undefined
  tone: 'red' | 'green' | 'amber' | ''
  art: string
  kind: string
  where?: string | undefined
  whereLabel?: string | undefined
  /** False if something must be made first, as for some suggestions of the sample shop. */
  direct: boolean
  pics: readonly SuggestionPicture[]
  /** Whether the card was just dismissed and asks for the reason. */
  dismissing: boolean
}
