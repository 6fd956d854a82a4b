import type { Context, Next } from 'hono'
import { refuse } from './refuse.ts'

const LOCAL = /^(127\.0\.0\.1|localhost)(:\d+)?$/

/**
 * The service trusts every program on this machine. Websites in the browser must not exploit that:
 * they could post to the service, or point their own host name at the service's address.
 */
export async function ownPagesOnly({ req }: Context, next: Next) {
  const host = req.header('host') ?? ''
  const origin = req.header('origin')
  if (!LOCAL.test(host) || (origin && origin !== `http://${host}`)) {
    refuse('FORBIDDEN', 'Only programs and pages of this machine may do this.')
  }
  await next()
}
