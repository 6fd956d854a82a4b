import type { Service } from '../module.ts'

/** The browser has no session on a web page, so the address says who looks at it. */
export const pageToken = ({ secrets }: Service, page: string, accountId: string) =>
  secrets.token(`${page} ${accountId}`)

/** Who has opened a web page, as long as they may sign in. */
export const pageReader = (service: Service, page: string, token: string) =>
  service.store
    .all('accounts')
    .find(({ id, suspended }) => !suspended && pageToken(service, page, id) === token)
