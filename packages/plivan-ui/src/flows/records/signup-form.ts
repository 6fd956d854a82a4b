import type { Json } from '@plivan/contract/records/shared.ts'
import {
  type SHOWS,
  type SignupForm,
  StoredSignupFormSchema,
} from '@plivan/contract/records/signup-form.ts'

/** When the popup appears, worded for the middle of a sentence. */
export const SHOW_WHEN: Record<(typeof SHOWS)[number], string> = {
  'After 8 seconds, or when leaving': 'after 8 seconds',
  'After 15 seconds': 'after 15 seconds',
  'Only when leaving': 'when leaving',
}

/** The stored form, or null if the value is not a valid one. */
export const signupFormOfValue = (value: Json): SignupForm | null =>
  StoredSignupFormSchema.safeParse(value).data?.form ?? null

/** The share of visitors who signed up, with one decimal: 3.1. */
export const signupRatePercent = (signups: number, visitors: number) =>
  visitors > 0 ? Math.round((1000 * signups) / visitors) / 10 : 0

/** The website as a link, or null if the text is not an address. */
export function siteUrl(site: string | null) {
  const url = site && URL.parse(/^https?:\/\//i.test(site) ? site : `https://${site}`)
  return url && url.hostname.includes('.') ? url.href : null
}

/** The website without protocol and "www.", such as "fernandember.example". */
export const siteName = (site: string | null) => {
  const url = siteUrl(site)
  return url && new URL(url).host.replace(/^www\./, '')
}
