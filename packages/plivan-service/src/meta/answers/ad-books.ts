import type { InsightsQuery } from '@plivan/contract/records/insights.ts'
import type { Store } from '../../store/store.ts'
import { accountNow } from '../account/account-now.ts'
import type { AdAccount } from '../account/meta-world.ts'
import { clockIn } from '../figures/account-clock.ts'
import { type DayWindow, rangeOf } from '../figures/window.ts'
import type { Insights } from './insights-answer.ts'

/** The figures of an ad account, for any days that a question names. */
export interface AdBooks {
  today: string
  /** What counts where a question names no days. */
  usual: Insights
  over: (days: DayWindow) => Insights
  /** What a campaign may spend a day. */
  budgetOf: (campaign: string) => number | undefined
}

interface Opening {
  query: InsightsQuery
  adAccount: AdAccount
  store: Store
  now: number
  read: (query: InsightsQuery) => Insights
}

export function adBooks({ query, adAccount, store, now, read }: Opening): AdBooks {
  return {
    today: clockIn(adAccount.timeZone).dayAt(now),
    usual: read(query),
    over: (days) => read({ ...query, range: rangeOf(days) }),
    budgetOf(name) {
      const { campaigns, adSets } = accountNow(store, adAccount)
      const campaign = [...campaigns.values()].find((each) => each.name === name)
      if (!campaign) return undefined
      const sets = [...adSets.values()].filter(({ campaignId }) => campaignId === campaign.id)
      const inSets = sets.reduce((sum, set) => sum + (set.dailyBudget ?? 0), 0)
      return (campaign.dailyBudget ?? inSets) / 100
    },
  }
}
