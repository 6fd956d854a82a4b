import { dailyBudgetMax } from '../../campaigns/entry/budget-limit.ts'
import { ROUTES } from '../../core/routes.ts'
import { usd, usdShort } from '../../lib/figures.ts'
import { ASSISTANT_COPY } from '../assistant-copy.ts'
import { budgetAfter } from './budget-after.ts'
import { isClearOrder, budgetOrderIn } from './budget-order.ts'
import type { AssistantCampaign, SkillReply } from './campaign-skill.ts'
import type { CardButton, ReplyCard } from './reply-card.ts'
import type { RichParts } from './rich-text.ts'

const COPY = ASSISTANT_COPY.budget
const OPEN_CAMPAIGNS: CardButton = {
  label: ASSISTANT_COPY.ask.openCampaigns,
  style: 'ghost',
  route: ROUTES.campaigns,
}

/** `rest` is the message without the campaign's name, which may hold numbers of its own. */
export function budgetReply(
  rest: string,
  campaign: AssistantCampaign,
  currency: string | undefined,
): SkillReply {
  const money = (amount: number) => usdShort(amount, currency)
  const { id, name, budget, spend, purchases } = campaign
  if (budget === 0) return { say: COPY.notDaily(name) }
  const now = money(budget)
  const asking = (say: RichParts) => ({ say, card: amountCard(name, now) })

  const order = budgetOrderIn(rest)
  if (!order || !isClearOrder(order, currency)) return asking([COPY.unclear])
  const { ask, likely } = order
  if (ask.kind === 'unclear') {
    const nextSteps = likely
      ? [COPY.likely[likely.direction ?? 'to'](name, money(likely.amount))]
      : []
    return { ...asking([COPY.unclear]), nextSteps }
  }
  const next = budgetAfter(budget, ask, currency)
  if (next === null) return asking([COPY.askAmount])
  const after = money(next)
  const most = dailyBudgetMax()
  if (next <= 0 || next > most) {
    const isKnown = Number.isFinite(most)
    return isKnown ? { say: [COPY.outOfRange(after, money(most))] } : asking([COPY.askAmount])
  }
  if (next === budget) return { say: COPY.same(name, now) }
  const way = next > budget ? 'up' : 'down'
  if (ask.kind === 'to' && ask.direction && ask.direction !== way) {
    return asking(COPY.against(name, now, after, ask.direction))
  }

  const change = ask.kind === 'quarter' ? COPY.quarter(now, after) : COPY.change(now, after, way)
  const { rows } = COPY
  const { aDay } = ASSISTANT_COPY.ask
  return {
    say: [
      { b: name },
      COPY.spent(usd(spend, currency), ASSISTANT_COPY.purchases(purchases)) + change,
    ],
    card: {
      head: { ico: 'dollar', title: COPY.head(name), meta: ASSISTANT_COPY.review },
      kv: [
        { k: rows.campaign, v: name, strong: true },
        { k: rows.spend, v: usd(spend, currency) },
        { k: rows.purchases, v: String(purchases) },
      ],
      diff: { now: aDay(now), after: aDay(after) },
      buttons: [
        OPEN_CAMPAIGNS,
        {
          label: COPY.apply,
          style: 'primary',
          action: { type: 'budget', campaignId: id, from: budget, to: next },
        },
      ],
      applied: { done: [COPY.applied(after)], say: [COPY.appliedSay] },
    },
  }
}

/** Shown with the question for the amount. */
const amountCard = (name: string, now: string): ReplyCard => ({
  head: { ico: 'dollar', title: COPY.head(name), meta: COPY.amountMeta },
  kv: [
    { k: COPY.rows.campaign, v: name, strong: true },
    { k: COPY.rows.now, v: ASSISTANT_COPY.ask.aDay(now) },
  ],
  note: COPY.amountNote(name),
  buttons: [OPEN_CAMPAIGNS],
})
