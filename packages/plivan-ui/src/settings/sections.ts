import { ROUTES } from '../core/routes.ts'
import type { IconName } from '../kit/look/icon.tsx'
import { SETTINGS_COPY } from './settings-copy.ts'

type SectionId = keyof typeof SETTINGS_COPY.tabs

interface Section {
  id: SectionId
  to: string
  icon: IconName
}

export const SECTIONS: Section[] = [
  { id: 'account', to: ROUTES.settingsAccount, icon: 'user' },
  { id: 'products', to: ROUTES.settingsProducts, icon: 'package' },
  { id: 'connections', to: ROUTES.settingsConnections, icon: 'zap' },
  { id: 'team', to: ROUTES.settingsTeam, icon: 'users' },
  { id: 'billing', to: ROUTES.settingsBilling, icon: 'receipt' },
  { id: 'rules', to: ROUTES.settingsRules, icon: 'shield' },
]

/** The section that is highlighted in the menu. The Meta pages belong to the connections. */
export const markedSectionOf = (pathname: string) =>
  pathname.startsWith(ROUTES.settingsMeta) ? 'connections' : settingsTabOf(pathname)

/** Null if the address is not that of a section, as with the Meta pages. */
export const settingsTabOf = (pathname: string) =>
  SECTIONS.find(({ to }) => to === pathname)?.id ?? null
