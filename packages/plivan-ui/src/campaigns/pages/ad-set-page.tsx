import { ROUTES } from '../../core/routes.ts'
import { groupName } from '../rows/where.ts'
import { audienceWords, placesWords } from '../rows/words.ts'
import {
  type AdSetView,
  type CampaignsData,
  type CampaignView,
  type GroupView,
} from '../state/campaigns-data.ts'
import { AdsSection } from './ads-section.tsx'
import { budgetWords } from './campaign-columns.tsx'
import { OnOff } from './campaign-status.tsx'
import { LevelPage } from './level-page.tsx'

interface AdSetPageProps {
  data: CampaignsData
  group: GroupView
  campaign: CampaignView
  adSet: AdSetView
}

/** One ad set with its ads. */
export function AdSetPage({ data, group, campaign, adSet }: AdSetPageProps) {
  const { targeting, budget, delivers } = adSet
  return (
    <LevelPage
      trail={[
        { label: groupName(group, data), to: ROUTES.campaignGroup(group.id) },
        { label: campaign.name, to: ROUTES.campaign(group.id, campaign.id) },
        { label: adSet.name, to: '' },
      ]}
      badge={<OnOff on={delivers} />}
      details={[
        // Otherwise its campaign holds the budget.
        ...(budget > 0 ? [budgetWords(budget, data.currency)] : []),
        audienceWords(targeting),
        placesWords(targeting),
      ].join(' · ')}
    >
      <AdsSection data={data} adSetId={adSet.id} />
    </LevelPage>
  )
}
