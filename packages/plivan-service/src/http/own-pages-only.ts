import type { Context, Next } from 'hono'
import { refuse } from './refuse.ts'

const LOCAL = /^(127\.0\.0\.1|localhost)(:\d+)?$/

/**
 * The service trusts this machine, and a website that its browser shows is not this machine: it
 * could post here, or give its own name this address.
 */
export async function ownPagesOnly({ req }: Context, next: Next) {
  const host = req.header('host') ?? ''
  const origin = req.header('origin')
  if (!LOCAL.test(host) || (origin && origin !== `http://${host}`)) {
    refuse('FORBIDDEN', 'Only programs and pages of this machine may do this.')
  }
  await next()
}
