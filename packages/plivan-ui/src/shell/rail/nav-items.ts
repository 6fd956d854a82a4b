import type { Platform } from '@plivan/contract/records/session.ts'
import { FEATURE_LATER } from '../../core/feature-later.ts'
import { ROUTES } from '../../core/routes.ts'
import { generateFace, pathHidden } from '../../frame/face.ts'
import type { NavKey } from '../../frame/nav-key.ts'
import { SHELL_COPY } from '../../frame/shell-copy.ts'
import type { IconName } from '../../kit/icon.tsx'

export interface NavItem {
  key: NavKey
  to: string
  label: string
  title: string
  icon: IconName
  testId: string
  countTitle?: string
  /** Set while the area is not open yet. */
  soonTitle?: string
  soonToast?: string
}

const { nav } = SHELL_COPY

const RETARGETING_SOON = {
  soonTitle: nav.retargetingSoon,
  soonToast: nav.retargetingSoonToast,
}

const item = (
  key: NavKey,
  to: string,
  icon: IconName,
  label: string,
  more: Partial<NavItem> = {},
): NavItem => ({ key, to, icon, label, title: label, testId: `nav-${key}`, ...more })

const NAV_ITEMS = [
  item('home', ROUTES.home, 'home', nav.home),
  item('tasks', ROUTES.tasks, 'ai-create', nav.tasks, { countTitle: nav.tasksCount }),
  item('library', ROUTES.library, 'layers', nav.library, { countTitle: nav.libraryCount }),
  item('plivan', ROUTES.plivan, 'sparkle', nav.plivan, { title: nav.plivanTitle }),
  item('brands', ROUTES.brands, 'tag', nav.brands, { title: nav.brandsTitle }),
  item('products', ROUTES.products, 'package', nav.products, { title: nav.productsTitle }),
  item('campaigns', ROUTES.campaigns, 'megaphone', nav.campaigns),
  item('data', ROUTES.data, 'chart', nav.data),
  item('retargeting', ROUTES.retargeting, 'target', nav.retargeting, {
    countTitle: nav.retargetingCount,
    ...(FEATURE_LATER.retargeting ? {} : RETARGETING_SOON),
  }),
]

/** The chats on the face that makes nothing but ads. */
const GENERATE_NAV_ITEM = item('tasks', ROUTES.tasks, 'generate', nav.generate, {
  countTitle: nav.tasksCount,
})

export const SETTINGS_NAV_ITEM = item('settings', ROUTES.settings, 'settings', nav.settings)

/** What the rail of a face offers. Retargeting always shows, closed where the face has none. */
export const navItems = (platform: Platform, productAds = false) =>
  NAV_ITEMS.filter(({ key, to }) =>
    key === 'products' ? productAds : key === 'retargeting' || !pathHidden(to, platform),
  ).map((shown) => {
    if (shown.key === 'tasks' && generateFace(platform)) return GENERATE_NAV_ITEM
    return pathHidden(shown.to, platform) ? { ...shown, ...RETARGETING_SOON } : shown
  })

/** The chats item leads back to the chat that was open last. */
export const navTarget = ({ key, to }: NavItem, lastChat: string | null) =>
  key === 'tasks' && lastChat !== null ? ROUTES.task(lastChat) : to
