import { FEATURE_LATER } from '../../core/feature-later.ts'

/** What an account may make ads for, in the order of the cards. */
export const AD_SUBJECTS = ['home', 'care', 'kitchen', 'product', 'place', 'other'] as const

export type AdSubject = (typeof AD_SUBJECTS)[number]

export const isAdSubject = (value: unknown): value is AdSubject =>
  AD_SUBJECTS.some((subject) => subject === value)

/** True for a subject that is shown but cannot be picked yet. */
export const adSubjectSoon = (subject: AdSubject) =>
  subject === 'place' && !FEATURE_LATER.coursesAndPlaces

/** For this industry, the operator's own description is stored too. */
const OTHER_INDUSTRY_ID = 'other'

const AD_SUBJECT_INDUSTRIES: Partial<Record<AdSubject, string>> = {
  home: 'home',
  care: 'beauty',
  kitchen: 'kitchen',
  place: 'places',
}

export interface AccountIndustry {
  industry: string | null
  industryOther: string | null
}

export function industryOfSubject(what: AdSubject | null, thing: string): AccountIndustry {
  if (what === 'other') {
    const words = thing.trim()
    if (words) return { industry: OTHER_INDUSTRY_ID, industryOther: words }
  }
  return { industry: (what && AD_SUBJECT_INDUSTRIES[what]) ?? null, industryOther: null }
}
