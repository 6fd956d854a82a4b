import type { InsightsReply } from '@plivan/contract/records/insights.ts'
import type { AdBooks } from './ad-books.ts'
import {
  bySpend,
  JUDGED_FROM,
  losesMoney,
  moneyIn,
  type NamedRow,
  purchasesIn,
  sellersOf,
} from './figures-in-words.ts'
import type { Metrics } from './figures.ts'
import type { Insights } from './insights-answer.ts'
import type { Topic } from './read-question.ts'

type Subject = Exclude<Topic['kind'], 'figure' | 'rank' | 'change' | 'summary' | 'budget'>

/** Answers about subjects that are no single figure. */
export const SUBJECTS: Record<
  Subject,
  (insights: Insights, when: string, isOnCampaigns: boolean) => InsightsReply
> = {
  losers({ ads, campaigns, currency }, when, isOnCampaigns) {
    const rows: NamedRow[] = isOnCampaigns ? campaigns : ads
    const [one, many] = isOnCampaigns ? ['campaign', 'campaigns'] : ['ad', 'ads']
    const losers = rows.filter(losesMoney).toSorted(bySpend)
    if (losers.length > 0) {
      const text = `These ${many} cost more than they brought in ${when}.`
      return { text, bullets: losers.map(lineIn(currency)) }
    }
    const judged = moneyIn(currency)(JUDGED_FROM)
    const text = `Every ${one} that spent more than ${judged} ${when} brought in more than it cost.`
    return { text, bullets: [] }
  },
  sellers: ({ ads, currency }, when) => ({
    text: `These ads brought in most for what they cost ${when}.`,
    bullets: sellersOf(ads).slice(0, 3).map(lineIn(currency)),
  }),
  people: ({ byAgeGender, currency }, when) => ({
    text: `Most was sold to these people ${when}.`,
    bullets: mostSold(byAgeGender, currency, ({ age, gender }) => `${GENDERS[gender]} ${age}`),
  }),
  countries: ({ byCountry, currency }, when) => ({
    text: `Most was sold in these countries ${when}.`,
    bullets: mostSold(byCountry, currency, ({ country }) => countryName(country)),
  }),
  running({ campaigns }) {
    const running = campaigns.filter(isRunning)
    return {
      text: `**${running.length}** of your ${campaigns.length} campaigns are on.`,
      bullets: running.map(({ name }) => name),
    }
  },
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

function mostSold<Row extends { metrics: Metrics }>(
  rows: Row[],
  currency: string,
  nameOf: (row: Row) => string,
) {
  const money = moneyIn(currency)
  return rows
    .toSorted((a, b) => b.metrics.purchaseValue - a.metrics.purchaseValue)
    .slice(0, 3)
    .map((row) => `**${nameOf(row)}**: ${money(row.metrics.purchaseValue)}`)
}

/** What the named campaigns may spend a day, or all together. */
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
