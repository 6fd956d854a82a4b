import { matchRoutes } from 'react-router'

/** When the application's frame reports an address as a page view. */
type Handle =
  | 'page'
  /** Only where the organisation has the company pages. */
  | 'company'
  /** Only with product ads. */
  | 'productAds'
  /** Never: it leads on to another address or is shown outside the frame. */
  | 'passes'

const TEMPLATES: Record<Handle, string[]> = {
  page: [
    '/',
    '/home',
    '/home/:sub',
    '/generate',
    '/generate/new',
    '/generate/projects',
    '/generate/p/:id',
    '/generate/:id',
    '/plivan',
    '/plivan/add',
    '/plivan/:productId',
    '/library',
    '/library/approve',
    '/library/pending',
    '/library/review',
    '/library/review/:variantId',
    '/library/text/:assetId',
    '/campaigns',
    '/campaigns/review',
    '/campaigns/activity',
    '/campaigns/new',
    '/campaigns/:group',
    '/campaigns/:group/:campaign',
    '/campaigns/:group/:campaign/:adset',
    '/calendar',
    '/calendar/new',
    '/calendar/post',
    '/calendar/:itemId',
    '/data',
    '/data/:sub',
    '/settings/account',
    '/settings/connections',
    '/settings/products',
    '/settings/billing',
    '/settings/meta',
    '/settings/meta/connect',
  ],
  company: [
    '/brands',
    '/retargeting',
    '/retargeting/new',
    '/retargeting/form',
    '/retargeting/:flowId',
    '/settings/team',
    '/settings/rules',
  ],
  productAds: ['/products'],
  passes: [
    '/brands/*',
    '/retargeting/*',
    '/settings',
    '/settings/brand',
    '/welcome',
    '/plans',
    '/login',
    '/forgot-password',
    '/reset-password',
    '/start',
    '/start/you',
    '/start/company',
    '/start/what',
    '/start/link',
    '/start/*',
    '/tasks',
    '/tasks/new',
    '/tasks/projects',
    '/tasks/projects/:id',
    '/tasks/:id',
    '/tickets/:id',
    '/rules',
    '/sign-in',
    '*',
  ],
}

const HANDLES: Handle[] = ['page', 'company', 'productAds', 'passes']
const PAGES = HANDLES.flatMap((handle) => TEMPLATES[handle].map((path) => ({ path, handle })))

/** Names a page in reports, which must carry no record's id. */
export const pageTemplate = (path: string) => pageOf(path).path

/** Whether the frame reports the address as a page view. */
export function isPageView(path: string, shown: { company: boolean; productAds: boolean }) {
  const { handle } = pageOf(path)
  return handle === 'page' || (handle !== 'passes' && shown[handle])
}

function pageOf(path: string): { path: string; handle: Handle } {
  const route = matchRoutes(PAGES, path.replace(/[?#].*$/s, '') || '/')?.at(-1)?.route
  return route ?? { path: '*', handle: 'passes' }
}
