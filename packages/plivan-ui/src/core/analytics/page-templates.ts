import { matchRoutes } from 'react-router'
import { ROUTES } from '../routes.ts'

/** Stands for every address that is no page's. */
const UNKNOWN = '*'

/** What the sign-in window shows, and what leads on to a page. */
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

/** Enters the addresses of the application's pages, with names in place of the records' ids. */
export function namePages(addresses: readonly string[]) {
  templates = templatesOf(addresses)
}

/** Names a page in reports, which must carry no record's id. */
export const pageTemplate = (path: string) =>
  matchRoutes(templates, path.replace(/[?#].*$/s, '') || '/')?.at(-1)?.route.path ?? UNKNOWN
