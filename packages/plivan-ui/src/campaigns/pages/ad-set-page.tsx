import { ROUTES } from '../../core/routes.ts'
import { OnOff } from '../campaign-status.tsx'
import { groupName } from '../entry/where.ts'
import { PublishCard } from '../publish/card/publish-card.tsx'
import { useJustPublished } from '../publish/published/use-just-published.ts'
import { audienceWords, placesWords } from '../rows/words.ts'
import {
  type AdSetView,
  type CampaignsData,
  type CampaignView,
  type GroupView,
} from '../state/campaigns-data.ts'
import { AdsSection } from './ads/ads-section.tsx'
import { budgetWords } from './groups/campaign-columns.tsx'
import { LevelPage } from './level-page.tsx'
import { PublishedAds } from './published/published-ads.tsx'

interface AdSetPageProps {
  data: CampaignsData
  group: GroupView
  campaign: CampaignView
  adSet: AdSetView
}

/** An ad set's page, in the order of the work: ads to publish, ads just published, and all ads. */
export function AdSetPage({ data, group, campaign, adSet }: AdSetPageProps) {
  const { targeting, budget, delivers } = adSet
  const published = useJustPublished(data, adSet.id)
  return (
    <LevelPage
      trail={[
        { label: groupName(group, data), to: ROUTES.campaignGroup(group.id) },
        { label: campaign.name, to: ROUTES.campaign(group.id, campaign.id) },
        { label: adSet.name, to: '' },
      ]}
      badge={<OnOff on={delivers} />}
      details={[
        // Without its own budget, the ad set uses the campaign's.
        ...(budget > 0 ? [budgetWords(budget, data.currency)] : []),
        audienceWords(targeting),
        placesWords(targeting),
      ].join(' · ')}
    >
      <div className="flex flex-col gap-8">
        <PublishCard data={data} group={group} adSet={adSet} />
        <PublishedAds data={data} adSet={adSet} rows={published} />
        <div>
          <AdsSection data={data} adSetId={adSet.id} />
        </div>
      </div>
    </LevelPage>
  )
}
