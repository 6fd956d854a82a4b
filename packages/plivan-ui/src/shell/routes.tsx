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
import type { LazyPart } from '../frame/lazy-part.tsx'
import { PageErrorBoundary } from '../frame/page-error-boundary.tsx'
import { usePageViewed } from '../frame/page-views.ts'
import type { Page } from '../frame/page.ts'
import { type Account, isOffered } from '../frame/pages.ts'
import { useEnterpriseModules, useProductAds } from '../frame/use-face.ts'
import { PAGES } from './pages.ts'

/** Renders the page at the window's address in the main area of the frame. */
export function PlivanRoutes() {
  const account = { company: useEnterpriseModules(), productAds: useProductAds() }
  const { pathname } = useLocation()
  usePageViewed('shell', { sendsOn: partsAt(pathname, account).length === 0 })
  const page = useRoutes(routesOf(account))
  return <PageErrorBoundary resetKey={pathname}>{page}</PageErrorBoundary>
}

/** Loads the page at an address before it is rendered. */
export async function loadPageAt(path: string) {
  const everybody = { company: true, productAds: true }
  const parts = partsAt(path, everybody)
  const first = parts.length > 0 ? parts : partsAt(ROUTES.home, everybody)
  await Promise.all(first.map(({ load }) => load()))
}

/** The parts that an account sees at an address, outermost first. Empty if the address redirects. */
export const partsAt = (path: string, account: Account) =>
  (matchRoutes(routesOf(account), path) ?? []).flatMap(({ route }) => route.part ?? [])

type PageRoute = RouteObject & { part?: LazyPart }

/**
 * Pages that the account may not see have no route, so their addresses redirect to Home like
 * unknown ones.
 */
const routesOf = (account: Account): PageRoute[] => [
  ...PAGES.filter((page) => isOffered(page, account)).flatMap((page) => routesTo(page, account)),
  { path: ROUTES.plans, element: <Plans /> },
  forward(ROUTES.welcome, ROUTES.tasks),
  forward('*', ROUTES.home),
]

function routesTo(page: Page, account: Account): PageRoute[] {
  const { part, addresses, over = [], formerly = {}, sections = [] } = page
  const inside = sections.flatMap((section) =>
    isOffered(section, account) ? showAt(section.addresses, section.part) : [],
  )
  const open = inside.map(({ path }) => path)
  const closed = sections
    .flatMap((section) => section.addresses)
    .filter((path) => !open.includes(path))
  return [
    ...showAt([...addresses, ...over], part),
    // Matches nothing if the page has no sections.
    { ...show(part), children: inside },
    ...closed.map((path) => forward(path, open[0] ?? ROUTES.home)),
    ...Object.entries(formerly).map(([path, now]) => forward(path, now)),
  ]
}

const showAt = (addresses: readonly string[], part: LazyPart) =>
  addresses.map((path) => show(part, path))

const show = (Part: LazyPart, path?: string) => ({ path, element: <Part />, part: Part })

const forward = (path: string, to: ForwardProps['to']) => ({ path, element: <Forward to={to} /> })

interface ForwardProps {
  to: string | ((...ids: [string, string, string]) => string)
}

/** Redirects and keeps the query, such as the result of a checkout. */
function Forward({ to }: ForwardProps) {
  const [first = '', second = '', third = ''] = Object.values(useParams())
  const { search } = useLocation()
  return (
    <Navigate
      replace
      to={{ pathname: typeof to === 'string' ? to : to(first, second, third), search }}
    />
  )
}

/**
 * Renders nothing for accounts without a plan. They are redirected to Home, where the plans open
 * over the page.
 */
function Plans() {
  const looking = useLookAround()
  return looking ? null : <Forward to={ROUTES.settingsBilling} />
}
