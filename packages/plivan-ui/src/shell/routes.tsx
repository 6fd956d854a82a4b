import {
  matchRoutes,
  Navigate,
  type RouteObject,
  useLocation,
  useParams,
  useRoutes,
} from 'react-router'
import { useLookAround } from '../account/entry/plan-lock.ts'
import { ROUTES } from '../core/routes.ts'
import type { LoadedPart } from '../frame/load-part.tsx'
import { PageErrorBoundary } from '../frame/page-error-boundary.tsx'
import { usePageViewed } from '../frame/page-views.ts'
import { useEnterpriseModules, useProductAds } from '../frame/use-face.ts'
import { PAGES } from './pages.ts'

/** The page of the window's address, in the frame's main area. */
export function PlivanRoutes() {
  const company = useEnterpriseModules()
  const productAds = useProductAds()
  const { pathname } = useLocation()
  usePageViewed('shell', { company, productAds })
  const page = useRoutes(routesOf({ company, productAds }))
  return <PageErrorBoundary resetKey={pathname}>{page}</PageErrorBoundary>
}

/** Loads the page of an address before anything is drawn. */
export async function loadPageAt(path: string) {
  const found = matchRoutes(routesOf({ company: true, productAds: true }), path) ?? []
  const pages = found.flatMap(({ route }) => route.page ?? [])
  await Promise.all((pages.length ? pages : [PAGES.home]).map((page) => page.load()))
}

type PageRoute = RouteObject & { page?: LoadedPart }

interface Offered {
  company: boolean
  productAds: boolean
}

/** What a session may not see is an unknown address to it, and leads Home like any other. */
export const routesOf = ({ company, productAds }: Offered): PageRoute[] => [
  ...show(PAGES.home, '/', '/home', '/home/:sub'),
  ...show(PAGES.chats, '/generate', '/generate/new', '/generate/:id'),
  ...show(PAGES.projects, '/generate/projects', '/generate/p/:id'),
  ...show(PAGES.plivan, '/plivan', '/plivan/add', '/plivan/:productId'),
  ...show(
    PAGES.library,
    '/library',
    '/library/approve',
    '/library/pending',
    '/library/review',
    '/library/review/:variantId',
    '/library/text/:assetId',
  ),
  ...show(
    PAGES.campaigns,
    '/campaigns',
    '/campaigns/review',
    '/campaigns/activity',
    '/campaigns/new',
    '/campaigns/:group',
    '/campaigns/:group/:campaign',
    '/campaigns/:group/:campaign/:adset',
  ),
  ...show(PAGES.calendar, '/calendar', '/calendar/new', '/calendar/post', '/calendar/:itemId'),
  ...show(PAGES.data, '/data', '/data/:sub'),
  {
    element: <PAGES.settings />,
    page: PAGES.settings,
    children: [
      ...show(
        PAGES.settingsSection,
        '/settings/account',
        '/settings/products',
        '/settings/connections',
        '/settings/meta',
        '/settings/meta/connect',
        ...(company ? ['/settings/team', '/settings/rules'] : []),
      ),
      ...show(PAGES.billing, '/settings/billing'),
    ],
  },
  ...(company ? COMPANY_ROUTES : []),
  ...(productAds ? show(PAGES.products, '/products') : []),
  ...FORWARDS,
]

const show = (Page: LoadedPart, ...paths: string[]): PageRoute[] =>
  paths.map((path) => ({ path, element: <Page />, page: Page }))

const forward = (path: string, to: (id: string) => string): RouteObject => ({
  path,
  element: <Forward to={to} />,
})

/** Leads on and keeps the query, such as the outcome that a checkout brings back. */
function Forward({ to }: { to: (id: string) => string }) {
  const { id = '' } = useParams()
  const { search } = useLocation()
  return <Navigate replace to={{ pathname: to(id), search }} />
}

/** Who has no plan yet is led to Home with the plans open, by the host of the look-around bar. */
function Plans() {
  const looking = useLookAround()
  return looking ? null : <Forward to={() => ROUTES.settingsBilling} />
}

const COMPANY_ROUTES = [
  ...show(PAGES.brands, '/brands'),
  ...show(
    PAGES.retargeting,
    '/retargeting',
    '/retargeting/new',
    '/retargeting/form',
    '/retargeting/:flowId',
  ),
  forward('/brands/*', () => ROUTES.brands),
  forward('/retargeting/*', () => ROUTES.retargeting),
  forward('/rules', () => ROUTES.settingsRules),
]

const FORWARDS = [
  forward('/settings', () => ROUTES.settingsAccount),
  forward('/settings/brand', () => ROUTES.settingsAccount),
  ...[ROUTES.settingsTeam, ROUTES.settingsRules, '/rules'].map((path) =>
    forward(path, () => ROUTES.settingsAccount),
  ),
  { path: '/plans', element: <Plans /> },
  forward('/welcome', () => ROUTES.tasks),
  // The chats had other addresses before.
  forward('/tasks', () => ROUTES.tasks),
  forward('/tasks/new', () => ROUTES.tasksNew),
  forward('/tasks/:id', ROUTES.task),
  forward('/tasks/projects', () => ROUTES.tasksProjects),
  forward('/tasks/projects/:id', ROUTES.project),
  forward('/tickets/:id', ROUTES.task),
  { path: '*', element: <Navigate replace to={ROUTES.home} /> },
]
