import { matchRoutes } from 'react-router'
import { ROUTES } from '../routes.ts'

/** Used for every address that belongs to no page. */
const UNKNOWN = '*'

/** Addresses that belong to no page: those of the sign-in window, and those that lead on to a page. */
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

/** Registers the addresses of the application's pages, with parameters instead of the records' ids. */
export function setPageTemplates(addresses: readonly string[]) {
  templates = templatesOf(addresses)
}

/** The name of a page in reports, which must not contain the id of a record. */
export const pageTemplate = (path: string) =>
  matchRoutes(templates, path.replace(/[?#].*$/s, '') || '/')?.at(-1)?.route.path ?? UNKNOWN
