import { createAccountsModule } from './accounts/accounts-module.ts'
import { createBillingModule } from './billing/billing-module.ts'
import { createSaleModule } from './billing/sale.ts'
import { createBrandsModule } from './brands/brands-module.ts'
import { createConnectionsModule } from './connections/connections-module.ts'
import { createContentModule } from './content/content-module.ts'
import { createControlModule } from './control/control-module.ts'
import { createEventsModule } from './events/events-module.ts'
import { createMailModule } from './mail/mail-module.ts'
import { createMediaModule } from './media/media-module.ts'
import type { Service, ServiceModule } from './module.ts'
import { createSessionModule } from './session/session-module.ts'
import { createSignUpModule } from './sign-up/sign-up-module.ts'
import { createStateModule } from './state/state-slots.ts'
import { createTicketsModule } from './tickets/tickets-module.ts'
import { createUploadsModule } from './uploads/uploads.ts'

/** All features of the service. First records are made in this order. */
export const createModules = (service: Service): ServiceModule[] => [
  createMediaModule(service),
  createAccountsModule(service),
  createBillingModule(service),
  createSaleModule(service),
  createSessionModule(service),
  createSignUpModule(service),
  createStateModule(service),
  createEventsModule(service),
  createUploadsModule(service),
  createTicketsModule(service),
  createContentModule(service),
  createBrandsModule(service),
  createConnectionsModule(service),
  createMailModule(service),
  createControlModule(service),
]
