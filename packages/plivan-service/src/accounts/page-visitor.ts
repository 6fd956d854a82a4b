import type { Service } from '../module.ts'

/**
 * The browser has no session on the service's web pages, so their addresses contain a token that
 * identifies the reader.
 */
export const pageToken = ({ secrets }: Service, page: string, accountId: string) =>
  secrets.token(`${page} ${accountId}`)

/** Returns the account that opened a web page, unless it is suspended. */
export const pageVisitor = (service: Service, page: string, token: string) =>
  service.store
    .all('accounts')
    .find(({ id, suspended }) => !suspended && pageToken(service, page, id) === token)
