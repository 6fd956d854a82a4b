import type { Platform } from '@plivan/contract/records/session.ts'
import { FEATURE_LATER } from '../core/feature-later.ts'
import { ROUTES } from '../core/routes.ts'
import type { IconName } from '../kit/look/icon.tsx'
import { enterpriseModulesShown } from './face.ts'
import type { Page } from './page.ts'
import { addressOf, allPages, isOffered, pageForPlatform } from './pages.ts'

export interface NavItem {
  key: string
  to: string
  label: string
  title: string
  icon: IconName
  testId: string
  countTitle?: string
  /** Set while the area is not available yet. */
  soonTitle?: string
  soonToast?: string
}

/** The areas in the rail of an account. An area that opens later is announced to all accounts. */
export function navItems(platform: Platform, productAds = false): NavItem[] {
  const account = { company: enterpriseModulesShown(platform), productAds }
  return allPages().flatMap((page) => {
    const { rail, soon } = page
    const offered = isOffered(page, account)
    if (!rail || rail.atFoot || !(offered || soon)) return []
    const item = navItemOf(pageForPlatform(page, platform))
    const open = offered && (!soon || FEATURE_LATER[soon.feature])
    return open ? item : { ...item, ...comingSoon(item.label) }
  })
}

function comingSoon(label: string) {
  const soonTitle = `${label} is coming soon`
  return { soonTitle, soonToast: `${soonTitle}. You will find it here.` }
}

/** The items below the areas: the settings. */
export const footNavItems = () =>
  allPages()
    .filter(({ rail }) => rail?.atFoot)
    .map(navItemOf)

const navItemOf = (page: Page): NavItem => ({
  key: page.id,
  to: addressOf(page),
  label: page.title,
  title: page.rail?.title ?? page.title,
  icon: page.icon,
  testId: `nav-${page.id}`,
  countTitle: page.rail?.countTitle,
})

/** The chats item leads back to the chat that was open last. */
export const navTarget = ({ key, to }: NavItem, lastChat: string | null) =>
  key === 'tasks' && lastChat !== null ? ROUTES.task(lastChat) : to
