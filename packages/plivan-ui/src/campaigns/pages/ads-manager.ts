import { META_ADS_MANAGER_ORIGIN } from '@plivan/contract/media-host.ts'
import type { MetaConnection } from '@plivan/contract/records/connections.ts'
import { CAMPAIGNS_COPY as COPY } from '../campaigns-copy.ts'

/** Meta's own campaigns page. Without an account in the address, it asks for one. */
const ADS_MANAGER_URL = `${META_ADS_MANAGER_ORIGIN}/adsmanager/manage/campaigns`

export const adsManagerUrl = (adAccountId?: string | null) =>
  adAccountId ? `${ADS_MANAGER_URL}?act=${encodeURIComponent(adAccountId)}` : ADS_MANAGER_URL

/** `known` is the account name that Meta sends with the campaigns. */
export function metaAccountLabel(
  { adAccountId, accountName, adAccountHint }: MetaConnection,
  known?: string | null,
) {
  if (adAccountId) return COPY.account.named(adAccountId)
  return accountName || (adAccountHint ? COPY.account.hinted(adAccountHint) : (known ?? ''))
}
