import type { Json, JsonObject } from '@plivan/contract/records/shared.ts'
import { useSyncExternalStore } from 'react'
import { z } from 'zod'
import { getStateStore } from '../../core/slots/server-state.ts'
import { isStateObject } from '../../core/slots/state-object.ts'
import { AD_SUBJECTS } from '../start/ad-subjects.ts'

const ONBOARDING_STATE_KEY = 'onboarding'
const PLANS = ['free', 'creator', 'plivan', 'agency'] as const

const Text = z.string().min(1).nullable().catch(null)
const Flag = z.boolean().catch(false)

/** What the account answered in the start steps. An older version may have written other shapes. */
const OnboardingRecordSchema = z.object({
  who: z.enum(['me', 'company']).nullable().catch(null),
  /** The account joined a company that already existed. */
  joined: Flag,
  industry: Text,
  industryOther: Text,
  plan: z.enum(PLANS).catch('free'),
  cycle: z.enum(['monthly', 'yearly']).catch('yearly'),
  /** The brand that was made from the website. */
  brandId: Text,
  what: z.enum(AD_SUBJECTS).nullable().catch(null),
  thing: Text,
  link: Text,
  photos: z
    .array(z.unknown())
    .catch([])
    .transform((ids) => ids.filter((id) => typeof id === 'string').filter(Boolean)),
  /** Null while the start steps are unfinished. */
  finishedAt: Text,
  lookAround: Flag,
  plansSeenAt: Text,
})

export type OnboardingRecord = z.infer<typeof OnboardingRecordSchema>

const parsed = new WeakMap<JsonObject, OnboardingRecord>()

/** Returns the same record for the same stored value, which avoids needless renders. */
export function onboardingOf(value: Json): OnboardingRecord | null {
  if (!isStateObject(value)) return null
  const record = parsed.get(value) ?? OnboardingRecordSchema.parse(value)
  parsed.set(value, record)
  return record
}

const store = getStateStore()
const slot = () => store.slot('user', ONBOARDING_STATE_KEY)

export const readOnboarding = () => onboardingOf(slot().value)

/** The record while the start steps are unfinished. */
export function pendingOnboarding() {
  const record = readOnboarding()
  return record?.finishedAt === null ? record : null
}

/** Loads the record if it is not cached. A failure is kept in the slot's status. */
export async function loadOnboarding() {
  const { status } = slot()
  if (status !== 'ready') await store.load('user', ONBOARDING_STATE_KEY, status === 'error')
  return readOnboarding()
}

/** Throws when the server refuses. A record that could not be read is not overwritten. */
export async function storeOnboarding(record: OnboardingRecord) {
  await loadOnboarding()
  const { status, error } = slot()
  if (status !== 'ready') throw new Error(error ?? 'Your answers could not be read.')
  await store.set('user', ONBOARDING_STATE_KEY, { ...record })
}

/** Saves in the background, where a failure is ignored. */
export const saveOnboarding = (record: OnboardingRecord) => storeOnboarding(record).catch(() => {})

export async function markPlansSeen() {
  const record = readOnboarding()
  if (!record || record.plansSeenAt) return
  await saveOnboarding({ ...record, plansSeenAt: new Date().toISOString() })
}

/** Subscribes to the record without loading it, since none exists before the sign-in. */
export function useOnboarding() {
  const { value, status, error, local } = useSyncExternalStore(store.subscribe, slot)
  return { record: onboardingOf(value), status, error, local }
}
