import {
  type AdPreviews,
  type MetaAccountRow,
  type MetaAudiences,
  type MetaPages,
  type ReachEstimate,
} from '@plivan/contract/records/meta-account.ts'
import { ReachEstimateRequestSchema } from '@plivan/contract/records/meta-write.ts'
import { refuse } from '../../http/refuse.ts'
import type { Call, Service, ServiceModule } from '../../module.ts'
import { accountNow } from '../account/account-now.ts'
import { AUDIENCES, dailyReach } from '../account/audiences.ts'
import { countryOf } from '../account/meta-world.ts'
import { expectLink } from '../connection/access.ts'
import { adAccountOf, readableAccounts } from '../connection/meta-link.ts'
import { adPageUrl, previewsOf } from './ad-pages.ts'

/** The assets available through the connection: ad accounts, Pages, audiences and ad previews. */
export function assetRoutes(service: Service): ServiceModule['routes'] {
  const linkOf = (call: Call) => expectLink(service, call)

  /**
   * Returns the audiences that the shop already had at Meta, and those that its flows have created.
   */
  function audiencesOf(call: Call) {
    const { hasAudiences } = linkOf(call).assets
    const ofFlows = service.store
      .all('flows')
      .filter(({ organizationId }) => organizationId === call.organization.id)
      .flatMap(({ madeAudiences }) => madeAudiences)
    return [...(hasAudiences ? AUDIENCES : []), ...ofFlows]
  }

  return {
    'GET /api/meta/accounts'(call): { accounts: MetaAccountRow[] } {
      const link = linkOf(call)
      return {
        accounts: readableAccounts(link).map(({ id, name }) => ({
          account: `act_${id}`,
          accountId: id,
          name,
          primary: id === link.adAccountId,
        })),
      }
    },
    'GET /api/meta/pages'(call): MetaPages {
      const { pageId, assets } = linkOf(call)
      return { defaultPageId: pageId, pages: assets.pages.map(({ id, name }) => ({ id, name })) }
    },
    'GET /api/meta/audiences': (call): MetaAudiences => ({
      audiences: audiencesOf(call),
      truncated: false,
    }),
    'POST /api/meta/reach-estimate'(call): ReachEstimate {
      const account = adAccountOf(linkOf(call))
      const { currency } = account
      const {
        dailyBudget,
        countries = [countryOf(account)],
        audienceId,
        placements,
      } = call.body(ReachEstimateRequestSchema)
      const audience = audiencesOf(call).find(({ id }) => id === audienceId)
      const { positions } = placements ?? {}
      const reach = dailyReach({ audience, countries, dailyBudget, positions })
      return {
        currency,
        dailyBudget,
        usersLowerBound: reach?.lower,
        usersUpperBound: reach?.upper,
        estimateReady: reach !== undefined,
      }
    },
    'GET /api/meta/ads/:id/previews'(call): AdPreviews {
      const account = accountNow(service.store, adAccountOf(linkOf(call)))
      const ad = account.ads.get(call.param('id'))
      const adSet = ad && account.adSets.get(ad.adsetId)
      if (!adSet) return refuse('UPSTREAM_REJECTED', 'Meta does not know this ad any more.')
      return { previewLink: adPageUrl(service, ad.id), ...previewsOf(ad, adSet.targeting) }
    },
  }
}
