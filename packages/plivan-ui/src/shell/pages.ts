import { loadPart } from '../frame/load-part.tsx'
import type { LaterArea } from './later/later-copy.ts'

/** An area whose page is still to come. Its line becomes `loadPart(…)` like the others then. */
const later = (area: LaterArea) =>
  loadPart(async () => (await import('./later/later-page.tsx')).laterPage(area))

/** One page a family of addresses. */
export const PAGES = {
  home: loadPart(async () => (await import('./later/later-home.tsx')).LaterHome),
  chats: later('tasks'),
  projects: later('projects'),
  plivan: later('plivan'),
  library: later('library'),
  brands: later('brands'),
  products: later('products'),
  campaigns: later('campaigns'),
  retargeting: later('retargeting'),
  calendar: later('calendar'),
  data: later('data'),
  settings: loadPart(async () => (await import('../settings/settings-layout.tsx')).SettingsLayout),
  settingsSection: loadPart(async () => (await import('./later/later-page.tsx')).LaterSection),
  billing: loadPart(
    async () => (await import('../settings/billing/settings-billing.tsx')).SettingsBilling,
  ),
}
