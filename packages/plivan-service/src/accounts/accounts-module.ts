import type { Service, ServiceModule } from '../module.ts'
import { passwordPages } from '../pages/password-pages.ts'
import { signInPages } from '../pages/sign-in-pages.ts'
import { answerAccountInterface } from './account-interface.ts'
import { seedAccounts } from './demo-accounts.ts'
import { ownAccountRoutes } from './own-account.ts'

/** Manages the maker's accounts and all sign-in methods. */
export function createAccountsModule(service: Service): ServiceModule {
  return {
    name: 'accounts',
    records: {
      edition: 1,
      tables: [
        'accounts',
        'organizations',
        'challenges',
        'emailChanges',
        'loginCodes',
        'makerTokens',
        'passwordResets',
      ],
    },
    seed: (change) => seedAccounts(service, change),
    routes: ownAccountRoutes(service),
    pages(app) {
      answerAccountInterface(app, service)
      signInPages(app, service)
      passwordPages(app, service)
    },
  }
}
