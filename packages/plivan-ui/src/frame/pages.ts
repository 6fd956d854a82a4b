import type { Platform } from '@plivan/contract/records/session.ts'
import { matchRoutes } from 'react-router'
import { setPageTemplates } from '../core/analytics/page-templates.ts'
import { ROUTES } from '../core/routes.ts'
import { enterpriseModulesShown, generateFace } from './face.ts'
import type { Page, PagePlace } from './page.ts'

interface KnownAddress {
  path: string
  page: Page
  /** Whether this address opens something over the page. */
  isOver: boolean
}

let pages: readonly Page[] = []
let known: KnownAddress[] = []

/** Registers the pages for the frame and the areas. */
export function registerPages(table: readonly Page[]) {
  pages = table
  known = table.flatMap((page) => [
    ...[page, ...(page.sections ?? [])].flatMap(({ addresses }) =>
      addresses.map((path) => ({ path, page, isOver: false })),
    ),
    ...(page.over ?? []).map((path) => ({ path, page, isOver: true })),
  ])
  const former = table.flatMap(({ formerly = {} }) => Object.keys(formerly))
  setPageTemplates([...known.map(({ path }) => path), ...former])
}

export const allPages = () => pages

const addressAt = (path: string) => matchRoutes(known, path)?.at(-1)?.route

export const pageAt = (path: string) => addressAt(path)?.page

/** Whether both addresses show the same page, and only something over it opens or closes. */
export function staysOnPage(from: string, to: string) {
  const [left, reached] = [addressAt(from), addressAt(to)]
  return left !== undefined && left.page === reached?.page && (left.isOver || reached.isOver)
}

/** The properties of an account that decide which pages it sees. */
export interface Account {
  company: boolean
  productAds: boolean
}

export const isOffered = ({ only }: PagePlace, account: Account) => !only || account[only]

/** The page as the accounts of a platform see it. */
export function pageForPlatform(page: Page, platform: Platform): Page {
  const { onAds, search } = page
  if (!onAds || !generateFace(platform)) return page
  return { ...page, ...onAds, search: search && { ...search, ...onAds.search } }
}

/** Where links to the page lead. */
export const addressOf = ({ to, addresses }: Page) => to ?? addresses[0] ?? ROUTES.home

/** The key of the rail item that is highlighted at an address, or null. */
export const activeNavKey = (path: string) => areaPageOf(path)?.id ?? null

/** Whether an address is in an area for companies only, and the account is not a company. */
export const pathHidden = (path: string, platform: Platform | null) =>
  !enterpriseModulesShown(platform) && areaPageOf(path)?.only === 'company'

/** The rail page whose area contains the address. Old addresses count too. */
function areaPageOf(path: string) {
  const area = areaOf(path)
  return pages.find(
    ({ rail, addresses, formerly = {} }) =>
      rail && [...addresses, ...Object.keys(formerly)].some((own) => areaOf(own) === area),
  )
}

/** The first segment of an address; empty for Home. */
const areaOf = (path: string) =>
  path
    .replace(/[?#].*$/s, '')
    .split('/')
    .find(Boolean) ?? ''
