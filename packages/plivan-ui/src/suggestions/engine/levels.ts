import { exactMoney, fx, moneyText } from '../../lib/figures.ts'
import { LEVELS_COPY as COPY, LIMIT_COPY, RULES_COPY } from './engine-copy.ts'
import type { SuggestionSubject } from './suggestion.ts'
import { THRESHOLDS, type Thresholds } from './thresholds.ts'

/**
 * The kinds of actions that the application may take without approval. The operator sets a level
 * for each.
 */
const AUTONOMY_FAMILIES = ['creatives', 'budgets', 'flows', 'campaigns', 'emails'] as const
export type AutonomyFamily = (typeof AUTONOMY_FAMILIES)[number]

const LEVELS = ['suggest', 'act', 'auto'] as const
export type AutonomyLevel = (typeof LEVELS)[number]
export type AutonomyLevels = Readonly<Record<AutonomyFamily, AutonomyLevel>>

export const AUTONOMY_LEVELS = LEVELS.map((id) => ({ id, ...COPY.levels[id] }))

const ACT_LIMIT_DOLLARS = 10

/**
 * The limit of the level "act", in the account's currency: a daily budget may change by this much,
 * and ads may be turned on where the daily budget is no higher.
 */
export const actLimitOf = ({ dollar }: Pick<Thresholds, 'dollar'> = THRESHOLDS) =>
  ACT_LIMIT_DOLLARS * dollar

export const autonomyFamilies = (currency?: string, thresholds: Thresholds = THRESHOLDS) =>
  AUTONOMY_FAMILIES.map((id) => {
    const { name, sub, limit } = COPY.families[id]
    return { id, name, sub, limit: limit(moneyText(actLimitOf(thresholds), currency)) }
  })

/** What the levels judge when videos of a product are drafted. */
export const DRAFT_SUBJECT = { kind: 'video' } as const

/** An action, reduced to what the levels need to judge it. */
export type AutonomySubject =
  | SuggestionSubject
  | typeof DRAFT_SUBJECT
  | { kind: 'image' }
  | { kind: 'flow'; discount?: boolean | undefined }
  | { kind: 'own' }

const FAMILY_OF = {
  budget: 'budgets',
  campaign: 'campaigns',
  flow: 'flows',
  video: 'creatives',
  image: 'creatives',
} as const satisfies Record<Exclude<AutonomySubject['kind'], 'own'>, AutonomyFamily>

/** The application never carries out the operator's own tasks. */
export const autonomyLevelFor = (levels: AutonomyLevels, { kind }: AutonomySubject) =>
  kind === 'own' ? 'suggest' : levels[FAMILY_OF[kind]]

/** The daily budget of the sample shop, whose budget changes do not include the old amount. */
const FIXTURE_DAILY_BUDGET = 12

export function withinAutonomyLimit(subject: AutonomySubject) {
  switch (subject.kind) {
    case 'budget': {
      const { from = FIXTURE_DAILY_BUDGET, to = 0, limit = ACT_LIMIT_DOLLARS } = subject
      return Math.abs(to - from) <= limit
    }
    case 'flow':
      return subject.discount !== true
    case 'campaign':
      return !subject.on || adLimitNote(subject) === null
    case 'video':
    case 'image':
    case 'own':
      return true
  }
}

/** Whether an action runs automatically ("auto") or needs the operator's approval ("ask"). */
export function autonomyModeFor(levels: AutonomyLevels, subject: AutonomySubject) {
  const level = autonomyLevelFor(levels, subject)
  return level === 'auto' || (level === 'act' && withinAutonomyLimit(subject)) ? 'auto' : 'ask'
}

/** Whether every action needs approval. */
export const onlySuggests = (levels: AutonomyLevels) =>
  Object.values(levels).every((level) => level === 'suggest')

/** Why turning on ads exceeds the limits of the level "act", or null if it does not. */
export function adLimitNote(subject: AutonomySubject, currency?: string) {
  if (subject.kind !== 'campaign' || !subject.on) return null
  const { creative, daily, limit = ACT_LIMIT_DOLLARS } = subject
  if (!creative) return LIMIT_COPY.noCreative
  if (daily === undefined) return LIMIT_COPY.noBudget
  const money = (amount: number) => moneyText(amount, currency)
  return daily > limit ? LIMIT_COPY.above(money(daily), money(limit)) : null
}

/** "Autonomy · 2 of 5 on" */
export function autonomyLabel(levels: AutonomyLevels) {
  const count = (isCounted: (level: AutonomyLevel) => boolean) =>
    AUTONOMY_FAMILIES.filter((family) => isCounted(levels[family])).length
  const on = count((level) => level !== 'suggest')
  if (on === 0) return COPY.label.suggest
  return count((level) => level === 'auto') === AUTONOMY_FAMILIES.length
    ? COPY.label.auto
    : COPY.label.some(on, AUTONOMY_FAMILIES.length)
}

/** Until the operator chooses a level, the application only makes suggestions. */
const DEFAULT_LEVEL = 'suggest'

/** Reads the stored levels. Missing and unknown ones become the default. */
export function parseLevels(stored: unknown): AutonomyLevels {
  const levels: Record<string, unknown> =
    typeof stored === 'object' && stored !== null ? { ...stored } : {}
  const levelOf = (family: AutonomyFamily) =>
    LEVELS.find((level) => level === levels[family]) ?? DEFAULT_LEVEL
  return {
    creatives: levelOf('creatives'),
    budgets: levelOf('budgets'),
    flows: levelOf('flows'),
    campaigns: levelOf('campaigns'),
    emails: levelOf('emails'),
  }
}

/** Explains the rules in words: what they do with ads that sell, and with ads that do not. */
export function pickRulesText(currency?: string, thresholds: Thresholds = THRESHOLDS) {
  const money = (amount: number) => exactMoney(amount, currency)
  const target = fx(thresholds.roasTarget)
  const ceiling = money(thresholds.cpaCeiling)
  return {
    working: RULES_COPY.working(ceiling, target, String(thresholds.scaleRoasMultiplier)),
    broken: RULES_COPY.broken(
      money(thresholds.learningMinSpend),
      thresholds.significanceMinPurchases,
      money(thresholds.cpaFallback),
      ceiling,
      target,
    ),
  }
}
