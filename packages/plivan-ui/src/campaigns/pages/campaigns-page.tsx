import type { MetaConnection } from '@plivan/contract/records/connections.ts'
import { Navigate, useParams } from 'react-router'
import { useFreshProducts } from '../../brands/entry/use-products.ts'
import { ROUTES } from '../../core/routes.ts'
import { reloadConnections, useConnectionsRead } from '../../settings/entry/connections.ts'
import { campaigns, useCampaigns } from '../entry/campaigns.ts'
import { useMetaExpired } from '../entry/meta-expired.tsx'
import { LONG_RANGE, useTree } from '../entry/meta-tree.ts'
import { findLevels } from '../entry/where.ts'
import { CreativePickerContext, type DrawPicker } from '../publish/picker.ts'
import { costTone } from '../rows/ad-rows.ts'
import type { CampaignsData } from '../state/campaigns-data.ts'
import { AdSetPage } from './ad-set-page.tsx'
import { CampaignPage } from './campaign-page.tsx'
import { NotConnected } from './connect/not-connected.tsx'
import { GroupPage } from './group-page.tsx'
import { MetaExpired, Failed, Waiting } from './page-states.tsx'
import { TopLevel } from './top-level.tsx'

interface CampaignsPageProps {
  /** Renders the Library's picker. Without it, creatives can be added only from the Library page. */
  picker?: DrawPicker
}

/** The shop's ads at Meta, from the groups down to each ad. */
export const CampaignsPage = ({ picker }: CampaignsPageProps) => (
  <CreativePickerContext value={picker}>
    <Connected />
  </CreativePickerContext>
)

function Connected() {
  const { connections, status, errorCode } = useConnectionsRead()
  const retry = () => void reloadConnections()
  if (!connections) {
    return status === 'error' ? (
      <Failed code={errorCode} onRetry={retry} />
    ) : (
      <Waiting onRetry={retry} />
    )
  }
  const { meta } = connections
  const isThere = meta.status === 'connected' || meta.status === 'invalid'
  return isThere ? <Account meta={meta} /> : <NotConnected meta={meta} />
}

function Account({ meta }: { meta: MetaConnection }) {
  const { data, status, errorCode } = useCampaigns()
  const expired = useMetaExpired('campaigns', meta, errorCode)

  if (expired) return <MetaExpired meta={meta} />
  if (data) return <Level meta={meta} data={data} />
  return status === 'error' ? (
    <Failed meta={meta} code={errorCode} onRetry={retry} />
  ) : (
    <Waiting meta={meta} onRetry={retry} />
  )
}

/** Reads the account and its groups again. */
const retry = () => void Promise.all([campaigns().reload(), campaigns().load()])

interface LevelProps {
  meta: MetaConnection
  data: CampaignsData
}

/**
 * Shows the group, campaign or ad set in the address, or the nearest level above if it no longer
 * exists.
 */
function Level({ meta, data }: LevelProps) {
  const ids = useParams()
  const { groupsFailed } = useCampaigns()
  // The prices of the products tell what an ad may cost.
  useFreshProducts()
  // Some ads look too expensive, but may have spent too little to be judged. Only the figures of
  // earlier months can tell.
  const isAnySpared = data.ads.some(
    ({ id, totals }) => data.earlyAds.has(id) && costTone(totals, data.thresholds) === 'bad',
  )
  useTree(LONG_RANGE, isAnySpared)
  useTree('today', isAnySpared)
  const { group, campaign, adSet } = findLevels(data, ids)
  if (!ids.group) return <TopLevel meta={meta} data={data} />
  if (!group && groupsFailed) return <Failed meta={meta} code={null} onRetry={retry} />
  if (!group) return <Navigate replace to={ROUTES.campaigns} />
  if (!ids.campaign) return <GroupPage data={data} group={group} />
  if (!campaign) return <Navigate replace to={ROUTES.campaignGroup(group.id)} />
  const trail = { data, group, campaign }
  if (!ids.adset) return <CampaignPage key={campaign.id} {...trail} />
  if (!adSet) return <Navigate replace to={ROUTES.campaign(group.id, campaign.id)} />
  return <AdSetPage key={adSet.id} {...trail} adSet={adSet} />
}
