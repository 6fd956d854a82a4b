import type { InsightsReply } from '@plivan/contract/records/insights.ts'
import type { AdBooks } from './ad-books.ts'
import { bySpend, losesMoney, moneyIn, type NamedRow, purchasesIn } from './figures-in-words.ts'
import type { Insights } from './insights-answer.ts'
import { forSales } from './named-rows.ts'
import type { Topic } from './read-question.ts'

type Subject = Extract<Topic['kind'], 'people' | 'countries' | 'running'>

/** Answers questions that need more than a single figure. */
export const SUBJECTS: Record<Subject, (insights: Insights, when: string) => InsightsReply> = {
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
    const running = campaigns.filter(({ effectiveStatus }) => effectiveStatus === 'ACTIVE')
    return {
      text: `Campaigns that are on: **${running.length}** of ${campaigns.length}.`,
      bullets: running.map(({ name }) => name),
    }
  },
}

/**
 * Lists the ads or campaigns that are meant to sell but cost more than they brought in. `running`
 * limits the list to those that can be paused.
 */
export function losersIn(
  insights: Pick<Insights, 'ads' | 'campaigns' | 'currency'>,
  { when, isOnCampaigns, minSpend, early, running }: Losers,
): InsightsReply {
  const { currency } = insights
  const { ads, campaigns } = forSales(insights)
  const all = isOnCampaigns ? campaigns : ads
  const rows = all.filter(({ id }) => !running || running.has(id))
  const goal = campaigns.length < insights.campaigns.length ? 'sales ' : ''
  const one = `${running ? 'running ' : ''}${goal}${isOnCampaigns ? 'campaign' : 'ad'}`
  const losing = rows.filter(losesMoney(minSpend)).toSorted(bySpend)
  const losers = losing.filter(({ id }) => !early.has(id))
  if (losers.length > 0) {
    const text =
      losers.length === 1
        ? `This ${one} cost more than it brought in ${when}.`
        : `These ${one}s cost more than they brought in ${when}.`
    const bullets = losers.map((row) => {
      const { spend, purchases } = row.metrics
      const place = 'adsetId' in row ? placeOf(row, insights) : ''
      return `**${row.name}**${place}: ${purchasesIn(purchases)} for ${moneyIn(currency)(spend)}`
    })
    return { text, bullets }
  }
  if (losing.length > 0) {
    const names = [...new Set(losing.map(({ name }) => `**${name}**`))].join(', ')
    const text = `No ${one} is a clear loss ${when}. It is too early to judge ${names}, because expensive products sell more slowly.`
    return { text, bullets: [] }
  }
  const judged = moneyIn(currency)(minSpend)
  const text = rows.some(({ metrics }) => metrics.spend > minSpend)
    ? `Every ${one} that spent more than ${judged} ${when} brought in more than it cost.`
    : `No ${one} spent more than ${judged} ${when}. That is too little to judge one by.`
  return { text, bullets: [] }
}

/** Names the ad set of an ad if other ads have the same name, because those may sell well. */
function placeOf(
  { name, adsetId }: Insights['ads'][number],
  { ads, campaigns }: Pick<Insights, 'ads' | 'campaigns'>,
) {
  const isOnly = ads.filter((ad) => ad.name === name).length === 1
  const adSet = campaigns.flatMap(({ adsets }) => adsets).find(({ id }) => id === adsetId)
  return isOnly || !adSet ? '' : ` in **${adSet.name}**`
}

interface Losers {
  when: string
  isOnCampaigns: boolean
  minSpend: number
  /** The ids of ads and campaigns that cannot be judged yet. */
  early: ReadonlySet<string>
  running?: ReadonlySet<string> | undefined
}

const GENDERS: Record<string, string> = { female: 'Women', male: 'Men', unknown: 'Others' }
const countries = new Intl.DisplayNames('en', { type: 'region' })
const countryName = (code: string | null | undefined) =>
  (code && countries.of(code)) ?? 'Other countries'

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
  { budgetOf, runningIds, usual }: AdBooks,
  money: (amount: number) => string,
) {
  const known = names.flatMap((name) => {
    const campaign = usual.campaigns.find((each) => each.name === name)
    const budget = campaign && budgetOf(campaign.id)
    return budget === undefined ? [] : [`**${name}** may spend **${money(budget)}** a day.`]
  })
  const running = runningIds()
  const sum = usual.campaigns
    .filter(({ id }) => running.has(id))
    .reduce((all, { id }) => all + (budgetOf(id) ?? 0), 0)
  const all = `Together, your running campaigns may spend **${money(sum)}** a day.`
  return known.join(' ') || `${all} Which one do you mean?`
}
