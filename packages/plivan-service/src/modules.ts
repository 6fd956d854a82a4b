import { createAccountsModule } from './accounts/accounts-module.ts'
import { createAssistantModule } from './assistant/assistant-module.ts'
import { createBillingModule } from './billing/billing-module.ts'
import { createSaleModule } from './billing/sale.ts'
import { createBrandsModule } from './brands/brands-module.ts'
import { createConnectionsModule } from './connections/connections-module.ts'
import { createContentModule } from './content/content-module.ts'
import { createControlModule } from './control/control-module.ts'
import { createEventsModule } from './events/events-module.ts'
import { createFilmStudio } from './films/film-studio.ts'
import { createFlowsModule } from './flows/flows-module.ts'
import { createAgreedOnlyModule } from './http/agreed-only.ts'
import { createSpoilingModule } from './http/spoil-answers.ts'
import { createLibraryModule } from './library/library-module.ts'
import { createMailModule } from './mail/mail-module.ts'
import { createMediaModule } from './media/media-module.ts'
import { createMetaModule } from './meta/meta-module.ts'
import type { Service, ServiceModule } from './module.ts'
import { createProductAdsModule } from './product-ads/product-ads-module.ts'
import { createProductsModule } from './products/products-module.ts'
import { createProjectsModule } from './projects/projects-module.ts'
import { createScriptsModule } from './scripts/scripts-module.ts'
import { createSessionModule } from './session/session-module.ts'
import { createSpendApprovalModule } from './settings/spend-approval.ts'
import { createStandingRulesModule } from './settings/standing-rules.ts'
import { createSignUpModule } from './sign-up/sign-up-module.ts'
import { createStateModule } from './state/state-slots.ts'
import { createStickersModule } from './stickers/stickers-module.ts'
import { createStepsModule } from './store/run-steps.ts'
import { createSupportModule } from './support/support-module.ts'
import { createTeamModule } from './team/team-module.ts'
import { openTicketOffice } from './tickets/ticket-office.ts'
import { createTicketsModule } from './tickets/tickets-module.ts'
import { createUploadsModule } from './uploads/uploads-module.ts'

/** All modules of the service. Their first records are made in this order. */
export function createModules(service: Service): ServiceModule[] {
  const office = openTicketOffice(service)
  const studio = service.openHidden && createFilmStudio(service, service.openHidden)
  const features = [
    createSpoilingModule(),
    createAgreedOnlyModule(service),
    createMediaModule(service),
    ...(studio ? [{ name: 'films', pages: studio.pages }] : []),
    createAccountsModule(service),
    createBillingModule(service),
    createSaleModule(service),
    createSessionModule(service),
    createSignUpModule(service),
    createStateModule(service),
    createSpendApprovalModule(service),
    createStandingRulesModule(service),
    createTeamModule(service),
    createEventsModule(service),
    createUploadsModule(service),
    createProductsModule(service),
    createScriptsModule(service),
    createFlowsModule(service),
    // Comes before the tickets, because finished chats quote the figures of the ad account.
    createMetaModule(service),
    createTicketsModule(office, studio),
    createLibraryModule(office, studio),
    createProjectsModule(service),
    createContentModule(service),
    createBrandsModule(service),
    createStickersModule(service),
    createConnectionsModule(service),
    createProductAdsModule(office),
    createSupportModule(service),
    createMailModule(service),
    createControlModule(service),
  ]
  return [
    ...features,
    createAssistantModule(service, features),
    createStepsModule(service, features),
  ]
}
