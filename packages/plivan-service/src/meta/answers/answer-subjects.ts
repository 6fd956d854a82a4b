import type { InsightsReply } from '@plivan/contract/records/insights.ts'
import type { AdBooks } from './ad-books.ts'
import {
  bySpend,
  minSpendToJudge,
  losesMoneyIn,
  moneyIn,
  type NamedRow,
  purchasesIn,
} from './figures-in-words.ts'
import type { Insights } from './insights-answer.ts'
import type { Topic } from './read-question.ts'

type Subject = Exclude<Topic['kind'], 'figure' | 'rank' | 'change' | 'summary' | 'budget' | 'pause'>

/** Answers questions that need more than a single figure. */
export const SUBJECTS: Record<
  Subject,
  (insights: Insights, when: string, isOnCampaigns: boolean) => InsightsReply
> = {
  losers: (insights, when, isOnCampaigns) => losersIn(insights, { when, isOnCampaigns }),
  people: ({ byAgeGender, currency }, when) =>
    mostSold('to these people', when, {
      rows: byAgeGender.map((row) => ({ ...row, name: `${GENDERS[row.gender]} ${row.age}` })),
      currency,
    }),
  countries: ({ byCountry, currency }, when) =>
    mostSold('in these countries', when, {
      rows: byCountry.map((row) => ({ ...row, name: countryName(row.country) })),
      currency,
    }),
  running({ campaigns }) {
    const running = campaigns.filter(isRunning)
    return {
      text: `Campaigns that are on: **${running.length}** of ${campaigns.length}.`,
      bullets: running.map(({ name }) => name),
    }
  },
}

/**
 * Lists the ads or campaigns that cost more than they brought in. `running` limits the list to
 * those that can be paused.
 */
export function losersIn(
  { ads, campaigns, currency }: Pick<Insights, 'ads' | 'campaigns' | 'currency'>,
  { when, isOnCampaigns, running }: Losers,
): InsightsReply {
  const rows: NamedRow[] = isOnCampaigns
    ? campaigns.filter((campaign) => !running || isRunning(campaign))
    : ads.filter(({ id }) => !running || running.has(id))
  const one = `${running ? 'running ' : ''}${isOnCampaigns ? 'campaign' : 'ad'}`
  const losers = rows.filter(losesMoneyIn(currency)).toSorted(bySpend)
  if (losers.length > 0) {
    const text =
      losers.length === 1
        ? `This ${one} cost more than it brought in ${when}.`
        : `These ${one}s cost more than they brought in ${when}.`
    return { text, bullets: losers.map(lineIn(currency)) }
  }
  const from = minSpendToJudge(currency)
  const judged = moneyIn(currency)(from)
  const text = rows.some(({ metrics }) => metrics.spend > from)
    ? `Every ${one} that spent more than ${judged} ${when} brought in more than it cost.`
    : `No ${one} spent more than ${judged} ${when}. That is too little to judge one by.`
  return { text, bullets: [] }
}

interface Losers {
  when: string
  isOnCampaigns: boolean
  running?: ReadonlySet<string>
}

const isRunning = ({ effectiveStatus }: Insights['campaigns'][number]) =>
  effectiveStatus === 'ACTIVE'

const GENDERS: Record<string, string> = { female: 'Women', male: 'Men', unknown: 'Others' }
const countries = new Intl.DisplayNames('en', { type: 'region' })
const countryName = (code: string | null | undefined) =>
  (code && countries.of(code)) ?? 'Other countries'

const lineIn =
  (currency: string) =>
  ({ name, metrics: { spend, purchases } }: NamedRow) =>
    `**${name}**: ${purchasesIn(purchases)} for ${moneyIn(currency)(spend)}`

function mostSold(
  where: string,
  when: string,
  { rows, currency }: { rows: NamedRow[]; currency: string },
): InsightsReply {
  const sold = rows
    .filter(({ metrics }) => metrics.purchaseValue > 0)
    .toSorted((a, b) => b.metrics.purchaseValue - a.metrics.purchaseValue)
    .slice(0, 3)
  if (sold.length === 0) return { text: `Your ads sold nothing ${when}.`, bullets: [] }
  const money = moneyIn(currency)
  return {
    text: `Most was sold ${where} ${when}.`,
    bullets: sold.map(({ name, metrics }) => `**${name}**: ${money(metrics.purchaseValue)}`),
  }
}

/** Returns the daily budget of the named campaigns, or of all campaigns together. */
export function budgetsIn(
  names: string[],
  { budgetOf, usual }: AdBooks,
  money: (amount: number) => string,
) {
  const known = names.flatMap((name) => {
    const budget = budgetOf(name)
    return budget === undefined ? [] : [`**${name}** may spend **${money(budget)}** a day.`]
  })
  const sum = usual.campaigns
    .filter(isRunning)
    .reduce((all, { name }) => all + (budgetOf(name) ?? 0), 0)
  const all = `Together, your campaigns that are on may spend **${money(sum)}** a day.`
  return known.join(' ') || `${all} Which one do you mean?`
}
