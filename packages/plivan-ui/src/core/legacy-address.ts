import { ROUTES } from './routes.ts'

const MARKETING_SECTIONS = ['plivan', 'campaigns', 'library', 'tasks', 'brands', 'products']
/** The old addresses of these pages differ from today's only by the "#". */
const PLAIN_PAGES = [
  'plivan',
  'library',
  'brands',
  'products',
  'campaigns',
  'retargeting',
  'calendar',
]

/** Turns the address in an older record, such as "#marketing/library", into today's path. */
export function specRoute(hash: string) {
  const text = hash.trim()
  if (text.startsWith('/')) return text
  const [path = ''] = text.replace(/^#\/?/, '').split('?')
  const query = text.includes('?') ? text.slice(text.indexOf('?')) : ''
  return specPath(path.split('/').filter(Boolean)) + query
}

const joined = (...parts: string[]) => `/${parts.join('/')}`

function specPath([page = 'home', ...rest]: string[]) {
  const [first] = rest
  switch (page) {
    case 'home':
      return first ? joined(page, ...rest) : ROUTES.home
    case 'generate':
      return joined(page, ...rest)
    case 'marketing':
      return marketingPath(rest)
    case 'settings':
      if (first === 'integrations') return ROUTES.settingsConnections
      if (first === 'brand') return ROUTES.settingsAccount
      return joined(page, ...rest)
    case 'data':
      return first === 'ask' || first === 'new' ? ROUTES.dataSub(first) : ROUTES.data
    default:
      return PLAIN_PAGES.includes(page) ? joined(page, ...rest) : ROUTES.home
  }
}

function marketingPath([section = '', ...rest]: string[]) {
  if (!MARKETING_SECTIONS.includes(section)) return ROUTES.plivan
  if (section === 'tasks') return joined('generate', ...rest)
  if (section === 'campaigns' && rest[0] === 'history') return ROUTES.campaignsActivity
  return joined(section, ...rest)
}
