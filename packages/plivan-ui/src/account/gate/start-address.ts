import { ROUTES } from '../../core/routes.ts'
import type { OnboardingRecord } from './onboarding-record.ts'

/** The start steps that have an address. */
const START_SEGMENTS = ['you', 'company', 'what', 'link'] as const

/** The step that a start address names; null for every other address. */
export const startSegmentOf = (path: string) =>
  START_SEGMENTS.find((segment) => path === ROUTES.startStep(segment)) ?? null

/** The first step that has not been answered yet. */
export function segmentFor(record: OnboardingRecord | null) {
  if (record?.who === 'company') return 'you'
  if (record?.what) return 'link'
  return record?.who === 'me' ? 'what' : 'you'
}

/** A company's account starts at "you", which asks the server for the company's state. */
export function startStepFor(path: string, record: OnboardingRecord | null) {
  const segment = startSegmentOf(path)
  return segment === null || segment === 'company' ? segmentFor(record) : segment
}
