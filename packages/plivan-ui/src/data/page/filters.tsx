import { META_ALL_ACCOUNTS } from '@plivan/contract/records/insights.ts'
import { FilterBar } from '../../kit/filters/filter-bar.tsx'
import { DATA_COPY } from '../data-copy.ts'
import { useAdsData } from '../entry/ads-data.ts'
import type { AdsDashboard } from '../figures/dashboard.ts'
import { ALL_CAMPAIGNS } from '../figures/filters.ts'
import { adAccountOptions, chooseAdAccount, useAdAccounts } from '../reads/ad-accounts.ts'
import { FilterSelect } from './choice-menu.tsx'

const COPY = DATA_COPY.filters

const COMPARES = [
  { id: 'pop', label: COPY.compare.options.pop },
  { id: 'wow', label: COPY.compare.options.wow },
] as const

const ATTRIBUTIONS = [
  { id: '7d', label: COPY.attribution.options['7d'] },
  { id: '1d', label: COPY.attribution.options['1d'] },
  { id: 'view', label: COPY.attribution.options.view },
] as const

/** The filters for what the numbers cover and what they are compared with. */
export function DataFilters({ dashboard }: { dashboard: AdsDashboard }) {
  const { setCampaign, setCompare, setAttribution } = useAdsData()
  const { campaign, compare, attribution } = dashboard.filters
  const { accounts, choice } = useAdAccounts()
  const accountOptions = adAccountOptions(accounts)
  return (
    <FilterBar className="mb-3 -ml-2.5 print:hidden">
      <FilterSelect
        icon="megaphone"
        name={COPY.campaign.name}
        title={COPY.campaign.hint}
        value={campaign}
        options={dashboard.campaignOptions}
        onChange={setCampaign}
        on={campaign !== ALL_CAMPAIGNS}
      />
      <FilterSelect
        icon="history"
        name={COPY.compare.name}
        title={COPY.compare.hint}
        value={compare}
        options={COMPARES}
        onChange={setCompare}
      />
      <FilterSelect
        icon="clock"
        name={COPY.attribution.name}
        title={COPY.attribution.hint}
        value={attribution}
        options={ATTRIBUTIONS}
        onChange={setAttribution}
      />
      {accountOptions.length > 0 && (
        <FilterSelect
          icon="wallet"
          name={COPY.account.name}
          title={COPY.account.hint}
          value={choice ?? META_ALL_ACCOUNTS}
          options={accountOptions}
          onChange={chooseAdAccount}
        />
      )}
    </FilterBar>
  )
}

/** Names the chosen filters in print, where the filters themselves are hidden. */
export function PrintedFilters({ dashboard }: { dashboard: AdsDashboard }) {
  const { campaign, attribution } = dashboard.filters
  const { accounts, choice } = useAdAccounts()
  const chosen = [
    campaign !== ALL_CAMPAIGNS &&
      dashboard.campaignOptions.find(({ id }) => id === campaign)?.label,
    adAccountOptions(accounts).find(({ id }) => id === (choice ?? META_ALL_ACCOUNTS))?.label,
    attribution !== '7d' && `${COPY.attribution.name} ${COPY.attribution.options[attribution]}`,
  ]
  const names = chosen.filter(Boolean).map((name) => ` · ${name}`)
  return <span className="not-print:hidden">{names}</span>
}
