import { create } from 'zustand'
import { FEATURE_LATER } from '../../core/feature-later.ts'
import { onSignOut } from '../../core/sign-out.ts'

export type MissionId = 'ads' | 'post' | 'email' | 'numbers' | 'own'

/** What a mission is about, such as a product or a campaign. */
export interface MissionContext {
  /** The title of the task that opened the mission. */
  title?: string
  productId?: string
  creativeId?: string
  campaignId?: string
}

/** The values that a page passes to the mission it opens. */
export interface MissionPreset extends MissionContext {
  from?: 'calendar' | 'home'
  purpose?: string
  /** The id of the occasion that an email is for. */
  tentpole?: string
  /** The planned day of an email, as "2026-11-12". */
  date?: string
  audience?: string
  /** The step to open at, counted from 1. */
  step?: number
  /** Called once, with the mission's outcome. */
  onDone?: (card: MissionCard) => void
}

interface CardWords {
  title: string
  sub: string
  col: 'waiting' | 'done'
  tag?: string
  /** The page that opened the mission. */
  source?: MissionPreset['from']
  /** The mission that opens after this one. */
  next?: { kind: MissionId } & Omit<MissionContext, 'campaignId'>
}

export interface PostCard extends CardWords {
  type: 'post'
  when: string
  channels: string[]
  creative: string
}

export interface EmailCard extends CardWords {
  type: 'email'
  when: string
  subject: string
  purpose: string
  audience: string
  /** The number of recipients. */
  n: number
  tentpole?: string
}

export interface AdsCard extends CardWords {
  type: 'ads'
  campaign: {
    name: string
    budget: number
    creativeId: string
    /** The places where the ads are shown, as text. */
    platform: string
    id?: string
    route?: string
  }
}

export interface OtherCard extends CardWords {
  type: 'numbers' | 'own'
  taskId?: string
  taskNumber?: number
}

/** The outcome of a mission. */
export type MissionCard = PostCard | EmailCard | AdsCard | OtherCard

/** Email and post missions stay unavailable until the feature that sends them exists. */
const NEEDED_FEATURE = { email: 'scheduleSend', post: 'postToSocial' } as const

const isOpenFor = (kind: MissionId) =>
  (kind !== 'email' && kind !== 'post') || FEATURE_LATER[NEEDED_FEATURE[kind]]

interface Missions {
  /** The open mission, or null. */
  mission: { kind: MissionId; preset: MissionPreset } | null
  /**
   * Incremented each time a mission opens. A mission has ended once this has changed or `mission`
   * is null.
   */
  seq: number
  open: (kind: MissionId, preset: MissionPreset) => void
  close: () => void
}

export const useMissions = create<Missions>()((set) => ({
  mission: null,
  seq: 0,
  open(kind, preset) {
    if (isOpenFor(kind)) set(({ seq }) => ({ mission: { kind, preset }, seq: seq + 1 }))
  },
  close: () => set({ mission: null }),
}))
onSignOut(() => useMissions.getState().close())
