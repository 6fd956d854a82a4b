import type { Platform, Session } from '@plivan/contract/records/session.ts'
import { ROUTES } from '../core/routes.ts'
import { SHELL_COPY } from './shell-copy.ts'

/** While the server names no platform, the smaller face shows. */
const UNANSWERED_FACE: Platform = 'ads'
const COMPANY_SETTINGS_SECTIONS = ['team', 'rules']
const COMPANY_AREAS = [ROUTES.brands, ROUTES.retargeting]

type MaybeSession = Pick<Session, 'platform' | 'productAds'> | null

export const platformOf = (session: MaybeSession) => session?.platform ?? null
export const faceOf = (session: MaybeSession) => platformOf(session) ?? UNANSWERED_FACE

export const enterpriseModulesShown = (platform: Platform | null) => platform === 'enterprise'

/** The first segment of an address; empty for Home. */
export const areaOf = (path: string) =>
  path
    .replace(/[?#].*$/s, '')
    .split('/')
    .find(Boolean) ?? ''

const isEnterpriseOnlyPath = (path: string) => COMPANY_AREAS.includes(`/${areaOf(path)}`)

export const pathHidden = (path: string, platform: Platform | null) =>
  !enterpriseModulesShown(platform) && isEnterpriseOnlyPath(path)

export const settingsSectionShown = (id: string, platform: Platform | null) =>
  enterpriseModulesShown(platform) || !COMPANY_SETTINGS_SECTIONS.includes(id)

/** Whether a list of sales sources has this row. */
export const sourceRowShown = (row: { id: string }, platform: Platform | null) =>
  enterpriseModulesShown(platform) || row.id !== 'flows'

/** The chats page starts ads, instead of any task. */
export const generateFace = (platform: Platform | null) => platform === 'ads'
/** Home shows examples to make again, instead of the company's figures. */
export const discoverHome = (platform: Platform | null) => platform === 'ads'

export const chatPageName = (platform: Platform | null) =>
  generateFace(platform) ? SHELL_COPY.nav.generate : SHELL_COPY.nav.tasks

export const productAdsShown = (session: MaybeSession) => session?.productAds === true
