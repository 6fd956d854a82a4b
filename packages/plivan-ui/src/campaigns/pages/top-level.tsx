import type { MetaConnection } from '@plivan/contract/records/connections.ts'
import { useEffect, useEffectEvent } from 'react'
import { Link, Navigate, useLocation } from 'react-router'
import { track } from '../../core/analytics/track.ts'
import { ROUTES } from '../../core/routes.ts'
import { PageHead } from '../../frame/page-head.tsx'
import { Button } from '../../kit/buttons/button.tsx'
import { OutLink } from '../../kit/buttons/out-link.tsx'
import { Tabs, TabsContent, TabsList, TabsTrigger } from '../../kit/layout/tabs.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { HeldNotices } from '../../work/answers/held-notices.tsx'
import { CAMPAIGNS_COPY as COPY } from '../campaigns-copy.ts'
import { heldTree, LONG_RANGE, useTree } from '../entry/meta-tree.ts'
import { useNewCampaign } from '../entry/new-campaign.ts'
import { type Review, reviewOf } from '../rows/review.ts'
import type { CampaignsData } from '../state/campaigns-data.ts'
import { ActivityTab } from './activity/activity-tab.tsx'
import { metaAccountLabel, adsManagerUrl } from './ads-manager.ts'
import { tabOf } from './campaign-tabs.ts'
import { CampaignsFrame } from './campaigns-frame.tsx'
import { ReadProblem } from './figures-time.tsx'
import { GroupsTab } from './groups/groups-tab.tsx'
import { SuggestionsTab } from './suggestions/suggestions-tab.tsx'

interface TopLevelProps {
  meta: MetaConnection
  data: CampaignsData
}

export function TopLevel({ meta, data }: TopLevelProps) {
  const { pathname } = useLocation()
  const tab = tabOf(pathname)
  const newCampaign = useNewCampaign(({ open }) => open)
  // Reads the longer range only if some ads may be worth turning on.
  const { tree } = useTree(LONG_RANGE, reviewOf(data).turnOn.length > 0)
  const review = reviewOf(data, tree)
  const report = useEffectEvent(() =>
    track('campaigns_tab_viewed', { tab, to_act_on_count: review.toActOn }),
  )
  useEffect(() => report(), [tab])
  const isNew = pathname === ROUTES.campaignsNew
  useEffect(() => {
    if (isNew) newCampaign({ from: 'route_new' })
  }, [isNew, newCampaign])
  // Replaces the address that opened the dialog, so that the dialog does not open again.
  if (isNew) return <Navigate replace to={ROUTES.campaigns} />

  return (
    <CampaignsFrame state="ready" metaStatus={meta.status}>
      <PageHead
        title={COPY.title}
        sub={metaAccountLabel(meta, heldTree()?.accountName)}
        className="mb-3"
        actions={
          <>
            <OutLink href={adsManagerUrl(meta.adAccountId)} icon="external" variant="ghost">
              {COPY.adsManager}
            </OutLink>
            <Button variant="primary" onClick={() => newCampaign({ from: 'header' })}>
              <Icon name="plus" />
              {COPY.newCampaign}
            </Button>
          </>
        }
      />
      <Tabs value={tab}>
        <CampaignTabs toActOn={review.toActOn} />
        <TabsContent value={tab} className="pt-4">
          <HeldNotices className="mb-4" />
          <ReadProblem />
          <Tab tab={tab} data={data} review={review} />
        </TabsContent>
      </Tabs>
    </CampaignsFrame>
  )
}

const CampaignTabs = ({ toActOn }: { toActOn: number }) => (
  <TabsList aria-label={COPY.tabs.label}>
    <TabsTrigger value="groups" asChild>
      <Link to={ROUTES.campaigns}>{COPY.tabs.groups}</Link>
    </TabsTrigger>
    <TabsTrigger value="review" asChild>
      <Link to={ROUTES.campaignsReview} title={COPY.tabs.reviewTitle}>
        <Icon name="sparkle" size={14} />
        {COPY.tabs.review}
        {toActOn > 0 && (
          <span className="rounded-pill bg-accent px-1.5 text-11 font-semibold text-white tabular-nums">
            {toActOn}
          </span>
        )}
      </Link>
    </TabsTrigger>
    <TabsTrigger value="activity" asChild>
      <Link to={ROUTES.campaignsActivity}>{COPY.tabs.activity}</Link>
    </TabsTrigger>
  </TabsList>
)

interface TabProps {
  tab: ReturnType<typeof tabOf>
  data: CampaignsData
  review: Review
}

function Tab({ tab, data, review }: TabProps) {
  if (tab === 'review') return <SuggestionsTab data={data} review={review} />
  return tab === 'activity' ? <ActivityTab data={data} /> : <GroupsTab data={data} />
}
