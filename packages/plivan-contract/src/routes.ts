/**
 * Every route of the server: the API client, the time-outs, the failure reports and the demo
 * service are derived from this table.
 */

/** How long the server may take to answer, by kind of work. */
export const SERVER_WAITS_MS = {
  metaRead: 2 * 60_000,
  metaWrite: 60_000,
  metaPublish: 3 * 60_000,
  logoOptions: 11 * 60_000,
  creativeDraft: 2 * 60_000,
  assistant: 2 * 60_000,
  libraryCopy: 2 * 60_000,
  libraryEdit: 2 * 60_000,
  productAdsCheck: 2 * 60_000,
}

export type HttpMethod = 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE'

export interface ServerRoute {
  method: HttpMethod
  template: string
  /** Set only for routes on which the server may take long. */
  serverWaitMs?: number
  /** Whether the request may change something, so that a time-out leaves its outcome unknown. */
  write: boolean
}

const routeOf =
  <Method extends HttpMethod>(method: Method, write: boolean) =>
  <const Template extends string>(template: Template, serverWaitMs?: number) => ({
    method,
    template,
    write,
    ...(serverWaitMs !== undefined && { serverWaitMs }),
  })

const get = routeOf('GET', false)
const put = routeOf('PUT', true)
const patch = routeOf('PATCH', true)
const remove = routeOf('DELETE', true)
const post = routeOf('POST', true)
/** A query that is too long for an address. It is posted, but changes nothing. */
const ask = routeOf('POST', false)

const waits = SERVER_WAITS_MS

const NAMED_ROUTES = [
  // Account, organisation and settings
  get('/api/account'),
  remove('/api/account'),
  post('/api/account/company'),
  post('/api/account/company/join'),
  post('/api/account/email'),
  post('/api/account/email/confirm'),
  patch('/api/account/industry'),
  post('/api/account/just-me'),
  put('/api/account/logo'),
  remove('/api/account/logo'),
  patch('/api/account/name'),
  post('/api/account/password'),
  get('/api/account/sign-up'),
  post('/api/account/work-email/complete'),
  post('/api/account/work-email/start'),
  get('/api/session'),
  get('/api/session/avatar'),
  get('/api/organization'),
  get('/api/team'),
  get('/api/connections'),
  get('/api/connections/meta'),
  get('/api/rules'),
  put('/api/rules'),
  get('/api/approvals'),
  patch('/api/approvals'),
  post('/api/approvals/approve'),
  get('/api/storefront'),
  patch('/api/storefront'),
  post('/api/storefront/rotate'),
  get('/api/subscribers'),
  post('/api/subscribers/:id/unsubscribe'),

  // Billing and credits
  get('/api/billing'),
  post('/api/billing/plan'),
  post('/api/billing/portal'),
  get('/api/credits'),
  post('/api/credits/checkout'),
  get('/api/credits/ledger'),
  get('/api/credits/purchase-options'),

  // Content, creative drafts, assistant and support
  get('/api/content/onboarding'),
  get('/api/content/sale'),
  get('/api/creative/ad-copy', waits.creativeDraft),
  ask('/api/creative/ad-words', waits.creativeDraft),
  ask('/api/creative/scripts', waits.creativeDraft),
  ask('/api/creative/stronger', waits.creativeDraft),
  ask('/api/assistant/ask', waits.assistant),
  get('/api/example-ads'),
  get('/api/home/trends'),
  get('/api/inspiration'),
  post('/api/ask/messages'),
  get('/api/ask/policy'),
  get('/api/ask/redo-policy'),
  get('/api/ask/sessions'),
  post('/api/ask/sessions'),
  get('/api/ask/sessions/:id'),
  post('/api/ask/sessions/:id/cancel'),
  post('/api/ask/sessions/:id/decisions'),
  post('/api/ask/uploads'),
  get('/api/support/messages'),
  post('/api/support/messages'),
  post('/api/support/messages/:id/read'),
  post('/api/support/messages/:id/reply'),

  // Brands, products, projects and stickers
  get('/api/brand'),
  get('/api/brand/logo-options'),
  post('/api/brand/logo-options', waits.logoOptions),
  post('/api/brand/logo/choose'),
  get('/api/brands'),
  post('/api/brands'),
  patch('/api/brands/:id'),
  remove('/api/brands/:id'),
  post('/api/brands/:id/reanalyze'),
  get('/api/products'),
  post('/api/products'),
  get('/api/product-ads'),
  post('/api/product-ads/check', waits.productAdsCheck),
  post('/api/product-ads/make'),
  post('/api/product-ads/retry'),
  get('/api/projects'),
  post('/api/projects'),
  get('/api/projects/:id'),
  patch('/api/projects/:id'),
  remove('/api/projects/:id'),
  get('/api/stickers'),
  post('/api/stickers'),

  // Events, state slots, flows and the shop's own analytics
  get('/api/events/snapshot'),
  get('/api/events/stream'),
  get('/api/state'),
  put('/api/state/:scope/:key'),
  get('/api/flows'),
  post('/api/flows'),
  get('/api/flows/results'),
  get('/api/flows/sends'),
  patch('/api/flows/:id'),
  post('/api/flows/:id/ads/run'),
  get('/api/flows/:id/sends'),
  post('/api/flows/:id/steps/:index/test'),
  get('/api/panel/events'),
  get('/api/panel/people-count'),
  get('/api/panel/projects'),

  // Library
  get('/api/library/assets'),
  get('/api/library/assets/:id'),
  patch('/api/library/assets/:id'),
  post('/api/library/assets/:id/caption'),
  get('/api/library/assets/:id/file'),
  post('/api/library/assets/:id/music'),
  post('/api/library/assets/:id/text-versions'),
  post('/api/library/assets/:id/text-versions/retry'),
  post('/api/library/download'),
  post('/api/library/download/zip'),
  get('/api/library/facets'),

  // Meta
  get('/api/meta/account', waits.metaRead),
  get('/api/meta/accounts', waits.metaRead),
  post('/api/meta/ads', waits.metaPublish),
  remove('/api/meta/ads', waits.metaWrite),
  post('/api/meta/ads/:id/copy', waits.metaWrite),
  get('/api/meta/ads/:id/previews', waits.metaRead),
  post('/api/meta/adsets', waits.metaWrite),
  ask('/api/meta/ask', waits.metaRead),
  get('/api/meta/audiences', waits.metaRead),
  post('/api/meta/budget', waits.metaWrite),
  get('/api/meta/campaigns', waits.metaRead),
  post('/api/meta/campaigns', waits.metaWrite),
  ask('/api/meta/check', waits.metaRead),
  get('/api/meta/connection', waits.metaRead),
  post('/api/meta/disconnect', waits.metaWrite),
  get('/api/meta/insights', waits.metaRead),
  get('/api/meta/login/assets', waits.metaRead),
  post('/api/meta/login/select', waits.metaRead),
  post('/api/meta/login/start', waits.metaWrite),
  get('/api/meta/overview', waits.metaRead),
  get('/api/meta/pages', waits.metaRead),
  get('/api/meta/questions', waits.metaRead),
  ask('/api/meta/reach-estimate', waits.metaRead),
  post('/api/meta/status', waits.metaWrite),
  get('/api/meta/summary', waits.metaRead),

  // Tickets
  get('/api/tickets'),
  // Creating a ticket may include copying a Library render into its attachments.
  post('/api/tickets', waits.libraryEdit),
  get('/api/tickets/count'),
  ask('/api/tickets/draft-steps', waits.creativeDraft),
  get('/api/tickets/:id'),
  patch('/api/tickets/:id'),
  remove('/api/tickets/:id'),
  post('/api/tickets/:id/abort'),
  get('/api/tickets/:id/activity'),
  post('/api/tickets/:id/analysis/retry'),
  post('/api/tickets/:id/analysis/skip'),
  post('/api/tickets/:id/answer'),
  post('/api/tickets/:id/archive'),
  post('/api/tickets/:id/delivered/change'),
  post('/api/tickets/:id/dequeue'),
  post('/api/tickets/:id/dismiss'),
  post('/api/tickets/:id/execute'),
  post('/api/tickets/:id/later'),
  post('/api/tickets/:id/later/undo'),
  post('/api/tickets/:id/messages'),
  post('/api/tickets/:id/move'),
  post('/api/tickets/:id/pause'),
  post('/api/tickets/:id/plan/approve'),
  post('/api/tickets/:id/queue-move'),
  post('/api/tickets/:id/read'),
  post('/api/tickets/:id/restore'),
  post('/api/tickets/:id/round'),
  post('/api/tickets/:id/round/read'),
  post('/api/tickets/:id/variants/approve'),
  post('/api/tickets/:id/variants/decline'),
  post('/api/tickets/:id/variants/retry'),
  post('/api/tickets/:id/variants/skip'),
  post('/api/tickets/:id/variants/:variantId/caption'),
  post('/api/tickets/:id/variants/:variantId/music'),

  // Uploads
  post('/api/uploads'),
  post('/api/uploads/complete'),
  post('/api/uploads/intent'),
  post('/api/uploads/product'),
  post('/api/uploads/url'),
  get('/api/uploads/:id'),
  post('/api/uploads/:id/library', waits.libraryCopy),

  // Sign-in
  post('/auth/email/cancel'),
  post('/auth/email/complete'),
  get('/auth/email/kind'),
  post('/auth/email/start'),
  get('/auth/email/status'),
  post('/auth/logout'),
  post('/auth/password/forgot'),
  post('/auth/password/login'),
  post('/auth/password/reset'),
  post('/auth/web/start'),
] as const

/** Failure reports only show the first two segments of these routes ("/api/library/*"). */
const UNNAMED_ROUTES = [
  post('/auth/desktop/session'),
  get('/api/settings/spend-approval'),
  put('/api/settings/spend-approval'),
  ask('/api/products/read-page'),
  patch('/api/products/:slug'),
  remove('/api/products/:slug'),
  post('/api/tickets/:id/make-again'),
  post('/api/tickets/:id/photo-product'),
  post('/api/tickets/:id/attachments/:key/upload'),
  get('/api/library/variants/:id'),
  post('/api/library/assets/:id/rename-ads'),
  post('/api/library/assets/:id/versions/:version/use'),
] as const

export const SERVER_ROUTES = [...NAMED_ROUTES, ...UNNAMED_ROUTES] as const

/** The names under which failure reports group the server's routes. */
export const API_TEMPLATES: readonly string[] = [
  ...new Set(NAMED_ROUTES.map((route) => route.template)),
]

type NamedRoute = (typeof SERVER_ROUTES)[number]
export type RouteTemplate = NamedRoute['template']

type NameOf<Route> = Route extends { method: infer Method; template: infer Template }
  ? `${Method & string} ${Template & string}`
  : never
/** A method and its template: "PATCH /api/tickets/:id". */
export type RouteName = NameOf<NamedRoute>

type ParamName<Template extends string> = Template extends `${string}/:${infer Rest}`
  ? Rest extends `${infer Name}/${infer Tail}`
    ? Name | ParamName<`/${Tail}`>
    : Rest
  : never

/** The values for a template's ":name" segments. */
export type RouteParams<Template extends string> = Record<ParamName<Template>, string | number>

export const fillTemplate = <Template extends RouteTemplate>(
  template: Template,
  params: RouteParams<Template>,
) => fillSegments(template, params)

/** A "/" within a value is escaped, so that it never adds a segment. */
export const fillSegments = (template: string, params: Record<string, string | number>) =>
  template.replace(/:(\w+)/g, (_, name: string) => encodeURIComponent(params[name] ?? ''))

/** Finds the route that serves a request. The path may contain a query string. */
export function findRoute(method: string, path: string): ServerRoute | undefined {
  const wanted = method.toUpperCase()
  const bare = withoutQuery(path)
  return ROUTES_BY_RANK.find((route) => route.method === wanted && fits(route.template, bare))
}

/** The name of a server address in failure reports, which must not contain any record's id. */
export function apiTemplate(address: string): string {
  const path = withoutQuery(address.trim().replace(/^[a-z][a-z\d+.-]*:\/\/[^/?#]*/i, '')) || '/'
  if (!path.startsWith('/')) return '*'
  const lower = path.toLowerCase()
  const template = TEMPLATES_BY_RANK.find((candidate) => fits(candidate, lower))
  if (template) return template
  const [first, second] = lower.split('/').filter(Boolean)
  return [`/${first}/${second}`, `/${first}`].find(isKnownStart)?.concat('/*') ?? '*'
}

const withoutQuery = (path: string) => path.replace(/[?#].*$/s, '')

const paramCount = (template: string) => template.split('/:').length

/** Paths without parameters come first, so that "/api/flows/results" is not read as a flow's id. */
const ROUTES_BY_RANK: readonly ServerRoute[] = [...SERVER_ROUTES].sort(
  (a, b) => paramCount(a.template) - paramCount(b.template),
)
const TEMPLATES_BY_RANK = [...API_TEMPLATES].sort((a, b) => paramCount(a) - paramCount(b))

function fits(template: string, path: string) {
  const names = template.split('/')
  const segments = path.split('/')
  return (
    names.length === segments.length &&
    names.every((name, at) => (name.startsWith(':') ? segments[at] !== '' : name === segments[at]))
  )
}

const isKnownStart = (start: string) =>
  API_TEMPLATES.some((template) => `${template}/`.startsWith(`${start}/`))
