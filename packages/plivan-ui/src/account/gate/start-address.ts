import { ROUTES } from '../../core/routes.ts'
import type { OnboardingRecord } from '../entry/onboarding-record.ts'

/** The start steps that have an address. */
const START_SEGMENTS = ['you', 'company', 'what', 'link'] as const

/** The step that a start address names; null for every other address. */
export const startSegmentOf = (path: string) =>
  START_SEGMENTS.find((segment) => path === ROUTES.startStep(segment)) ?? null

/** Where the answers so far have led. */
export function segmentFor(record: OnboardingRecord | null) {
  if (record?.who === 'company') return 'you'
  if (record?.what) return 'link'
  return record?.who === 'me' ? 'what' : 'you'
}

/** Only "you" can tell where a company stands, since it asks the server. */
export function startStepFor(path: string, record: OnboardingRecord | null) {
  const segment = startSegmentOf(path)
  return segment === null || segment === 'company' ? segmentFor(record) : segment
}
