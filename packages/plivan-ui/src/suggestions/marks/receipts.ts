import { moneyText } from '../../lib/figures.ts'
import type { SuggestionChange } from '../engine/change.ts'
import { adLimitNote } from '../engine/levels.ts'
import type { SuggestionRule } from '../engine/suggestion.ts'
import { SUGGESTIONS_COPY } from '../suggestions-copy.ts'
import type { Receipt } from './done-log.ts'

const { receipt: COPY, wont: WONT } = SUGGESTIONS_COPY

export interface ReceiptContext {
  currency?: string | undefined
  campaignName?: (id: string) => string | undefined
}

/** What a proposal does not change. */
export function wontFor({ change }: Pick<SuggestionRule, 'change'>): readonly string[] {
  if (change.kind === 'budget') return WONT.budget(change.steps.some(({ from, to }) => to < from))
  return WONT[change.kind]
}

/** Describes what a proposal changes, with the old and new values and the reason. */
export function receiptFor(rule: SuggestionRule, context: ReceiptContext = {}): Receipt {
  const { change, view, subject } = rule
  if (change.kind === 'budget') return budgetReceipt(rule, change.steps, context)
  const common = {
    title: view.title,
    evidence: view.why,
    flagged: adLimitNote(subject, context.currency),
  }
  return change.kind === 'copy'
    ? {
        ...common,
        rows: change.steps.map(({ name, copyName }) => [name, COPY.oneAd, COPY.twoAds(copyName)]),
        applies: COPY.afterReview,
      }
    : {
        ...common,
        rows: change.steps.map(({ name, from, to }) => [name, switchWord(from), switchWord(to)]),
        applies: COPY.withinMinutes,
      }
}

/**
 * The receipt for the changes that were made. If these are only part of the proposal, the title
 * says so.
 */
export function receiptOfChange(
  rule: SuggestionRule,
  made: SuggestionChange,
  context?: ReceiptContext,
): Receipt {
  const receipt = receiptFor({ ...rule, change: made }, context)
  const [count, all] = [made.steps.length, rule.change.steps.length]
  return count < all ? { ...receipt, title: COPY.part(rule.view.title, count, all) } : receipt
}

const switchWord = (status: 'active' | 'paused') => (status === 'active' ? COPY.live : COPY.paused)

function budgetReceipt(
  { view, campaignId }: SuggestionRule,
  steps: Extract<SuggestionChange, { kind: 'budget' }>['steps'],
  { currency, campaignName }: ReceiptContext,
): Receipt {
  const money = (amount: number) => moneyText(amount, currency)
  const aDay = (amount: number) => COPY.aDay(money(amount))
  const aWeek = (amount: number) => COPY.about(money(Math.round(amount * 7)))
  const from = steps.reduce((sum, step) => sum + step.from, 0)
  const to = steps.reduce((sum, step) => sum + step.to, 0)
  const [only, ...others] = steps
  const name = others.length === 0 ? only?.name : campaignId && campaignName?.(campaignId)
  return {
    title: name ? COPY.budget(to < from, name) : view.title,
    rows: [
      [COPY.dailyBudget, aDay(from), aDay(to)],
      [COPY.spendAWeek, aWeek(from), aWeek(to)],
      ...(others.length > 0
        ? steps.map((step): Receipt['rows'][number] => [step.name, aDay(step.from), aDay(step.to)])
        : []),
    ],
    evidence: view.items ? view.items.map(({ reason }) => reason).join(' · ') : view.why,
    flagged: null,
    applies: COPY.withinTheHour,
  }
}
