import { demoId } from '../accounts/demo-accounts.ts'
import type { Service, ServiceModule } from '../module.ts'
import { SHOP_ASSETS } from './account/meta-world.ts'
import { seedAdAccounts } from './account/seed-accounts.ts'
import { adPages } from './answers/ad-pages.ts'
import { adsManagerPage } from './answers/ads-manager-page.ts'
import { answerAboutAds } from './answers/answer-about-ads.ts'
import { assetRoutes } from './answers/asset-routes.ts'
import { figureRoutes } from './answers/figure-routes.ts'
import { createApprovals } from './approvals/approvals.ts'
import { adRoutes } from './changes/ad-routes.ts'
import { campaignRoutes } from './changes/campaign-routes.ts'
import { renameRoute } from './changes/rename-route.ts'
import { switchRoutes } from './changes/switch-routes.ts'
import { createTricks } from './changes/tricks.ts'
import { connectionRoutes } from './connection/connection-routes.ts'
import { loginPage } from './connection/login-page.ts'
import { usualLink } from './connection/meta-link.ts'
import { metaControls } from './meta-controls.ts'
import { wordRoutes } from './words/word-routes.ts'

const CONNECTED_SHOPS = ['paying@mail.example', 'company@fernandember.example']

/** Simulates Meta: its login and the ad accounts of Fern & Ember. */
export function createMetaModule(service: Service): ServiceModule {
  const approvals = createApprovals(service)
  const tricks = createTricks()

  return {
    name: 'meta',
    records: {
      edition: 2,
      tables: ['accountChanges', 'approvalPolicies', 'heldChanges', 'metaLinks', 'metaLogins'],
    },
    seed(change) {
      seedAdAccounts(service.media, change)
      for (const email of CONNECTED_SHOPS) {
        change.put('metaLinks', usualLink(demoId('organization', email), change.at, SHOP_ASSETS))
      }
    },
    routes: {
      ...connectionRoutes(service),
      ...figureRoutes(service),
      ...assetRoutes(service),
      ...adRoutes(service, approvals, tricks),
      ...campaignRoutes(service, approvals, tricks),
      ...switchRoutes(service, tricks),
      ...renameRoute(service),
      ...approvals.routes,
      ...wordRoutes(service),
    },
    answerQuestion: (question, call) => answerAboutAds(service, question, call),
    controls: metaControls(service, tricks),
    pages(app) {
      loginPage(app, service)
      adPages(app, service)
      adsManagerPage(app, service)
    },
  }
}
