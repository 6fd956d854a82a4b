import type { Call } from '../../module.ts'
import type { Store } from '../../store/store.ts'
import { hostOf } from './publish-rules.ts'

/** Returns the hosts of an organisation's own websites. */
export function shopSitesOf(store: Store, { organization }: Pick<Call, 'organization'>) {
  const { id, domain, brand } = organization
  const links = store
    .all('brands')
    .filter(({ organizationId }) => organizationId === id)
    .map(({ link }) => link)
  const sites = [brand.website, domain && `https://${domain}`, ...links]
  return [...new Set(sites.flatMap((site) => (site ? (hostOf(site) ?? []) : [])))]
}
