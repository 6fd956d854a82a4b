import type { Service } from '../module.ts'

/**
 * The service's web pages have no browser session, so their addresses contain a token that
 * identifies the visitor.
 */
export const pageToken = ({ secrets }: Service, page: string, accountId: string) =>
  secrets.token(`${page} ${accountId}`)

/** Returns the account that the page's token belongs to, unless it is suspended. */
export const pageVisitor = (service: Service, page: string, token: string) =>
  service.store
    .all('accounts')
    .find(({ id, suspended }) => !suspended && pageToken(service, page, id) === token)
