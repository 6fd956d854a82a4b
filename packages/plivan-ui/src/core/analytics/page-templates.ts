import { matchRoutes } from 'react-router'
import { ROUTES } from '../routes.ts'

/** The template for addresses that belong to no page. */
const UNKNOWN = '*'

/**
 * Addresses outside the application's pages: those of the sign-in window, and those that redirect
 * to a page.
 */
const WINDOW_ADDRESSES = [
  ROUTES.welcome,
  ROUTES.plans,
  ROUTES.login,
  ROUTES.forgotPassword,
  ROUTES.resetPassword,
  ROUTES.start,
  ROUTES.startStep('you'),
  ROUTES.startStep('company'),
  ROUTES.startStep('what'),
  ROUTES.startStep('link'),
  '/start/*',
  '/sign-in',
]

const templatesOf = (addresses: readonly string[]) =>
  [...addresses, ...WINDOW_ADDRESSES].map((path) => ({ path }))

let templates = templatesOf([])

/**
 * Registers the address templates of the application's pages, with parameters instead of record
 * ids.
 */
export function setPageTemplates(addresses: readonly string[]) {
  templates = templatesOf(addresses)
}

/** Returns the name of a page for reports, which must not contain record ids. */
export const pageTemplate = (path: string) =>
  matchRoutes(templates, path.replace(/[?#].*$/s, '') || '/')?.at(-1)?.route.path ?? UNKNOWN
