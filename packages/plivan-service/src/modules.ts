import { createAccountsModule } from './accounts/accounts-module.ts'
import { createBrandsModule } from './brands/brands-module.ts'
import { createContentModule } from './content/content-module.ts'
import { createControlModule } from './control/control-module.ts'
import { createBoardModule } from './events/board-module.ts'
import { createEventsModule } from './events/events-module.ts'
import { createMailModule } from './mail/mail-module.ts'
import { createMediaModule } from './media/media-module.ts'
import type { Service, ServiceModule } from './module.ts'
import { createSessionModule } from './session/session-module.ts'
import { createSignUpModule } from './sign-up/sign-up-module.ts'
import { createStateModule } from './state/state-slots.ts'
import { createUploadsModule } from './uploads/uploads.ts'

/** All features of the service. First records are made in this order. */
export const createModules = (service: Service): ServiceModule[] => [
  createMediaModule(service),
  createAccountsModule(service),
  createSessionModule(service),
  createSignUpModule(service),
  createStateModule(service),
  createEventsModule(service),
  createBoardModule(service),
  createUploadsModule(service),
  createContentModule(service),
  createBrandsModule(service),
  createMailModule(service),
  createControlModule(service),
]
