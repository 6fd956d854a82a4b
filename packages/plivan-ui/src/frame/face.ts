import type { Platform, Session } from '@plivan/contract/records/session.ts'
import { SHELL_COPY } from './shell-copy.ts'

/** Assumed until the server names a platform, because it has fewer features than the other one. */
const UNANSWERED_FACE: Platform = 'ads'
const COMPANY_SETTINGS_SECTIONS = ['team', 'rules']

type MaybeSession = Pick<Session, 'platform' | 'productAds'> | null

export const platformOf = (session: MaybeSession) => session?.platform ?? null
export const faceOf = (session: MaybeSession) => platformOf(session) ?? UNANSWERED_FACE

export const enterpriseModulesShown = (platform: Platform | null) => platform === 'enterprise'

export const settingsSectionShown = (id: string, platform: Platform | null) =>
  enterpriseModulesShown(platform) || !COMPANY_SETTINGS_SECTIONS.includes(id)

/** Whether a list of sales sources includes this row. */
export const sourceRowShown = (row: { id: string }, platform: Platform | null) =>
  enterpriseModulesShown(platform) || row.id !== 'flows'

/** Whether the chats page offers only ads instead of any task. */
export const generateFace = (platform: Platform | null) => platform === 'ads'
/** Whether Home shows examples to recreate instead of the company's figures. */
export const discoverHome = (platform: Platform | null) => platform === 'ads'

export const chatPageName = (platform: Platform | null) =>
  generateFace(platform) ? SHELL_COPY.nav.generate : SHELL_COPY.nav.tasks

export const productAdsShown = (session: MaybeSession) => session?.productAds === true
