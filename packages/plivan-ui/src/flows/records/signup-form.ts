import type { Json } from '@plivan/contract/records/shared.ts'
import { z } from 'zod'

/** What the popup offers for signing up. */
export const OFFERS = [
  '10% off the first order',
  'Free shipping on the first order',
  'A small gift with the first order',
  'No gift, only our letters',
] as const

/** When the popup shows. */
export const SHOWS = [
  'After 8 seconds, or when leaving',
  'After 15 seconds',
  'Only when leaving',
] as const

type Offer = (typeof OFFERS)[number]
type Show = (typeof SHOWS)[number]

/** The words of the popup's button. */
export const OFFER_BUTTONS: Record<Offer, string> = {
  '10% off the first order': 'Get my 10%',
  'Free shipping on the first order': 'Get free shipping',
  'A small gift with the first order': 'Get my gift',
  'No gift, only our letters': 'Sign me up',
}

/** The same times for the middle of a sentence. */
export const SHOW_WHEN: Record<Show, string> = {
  'After 8 seconds, or when leaving': 'after 8 seconds',
  'After 15 seconds': 'after 15 seconds',
  'Only when leaving': 'when leaving',
}

/** The popup on the shop's website, as its members have set it. */
export interface SignupForm {
  headline: string
  offer: Offer
  show: Show
  /** Also asks for a phone number. */
  phone: boolean
  /** Stays away from people who have signed up. */
  hide: boolean
  /** Comes again some days after somebody has closed it. */
  again: boolean
}

export const DEFAULT_SIGNUP: SignupForm = {
  headline: 'Good things, now and then',
  offer: '10% off the first order',
  show: 'After 8 seconds, or when leaving',
  phone: false,
  hide: true,
  again: false,
}

const StoredSchema = z.object({
  form: z.object({
    headline: z.string(),
    // What is no longer offered gives way to the first of what is.
    offer: z.string().pipe(z.enum(OFFERS).catch(OFFERS[0])),
    show: z.string().pipe(z.enum(SHOWS).catch(SHOWS[0])),
    phone: z.boolean(),
    hide: z.boolean(),
    again: z.boolean(),
  }),
})

/** The stored form, or null where none can be read. */
export const signupFormOfValue = (value: Json): SignupForm | null =>
  StoredSchema.safeParse(value).data?.form ?? null

/** The share of visitors who signed up, with one decimal: 3.1. */
export const signupRatePercent = (signups: number, visitors: number) =>
  visitors > 0 ? Math.round((1000 * signups) / visitors) / 10 : 0

/** The website as a link, or null where its text is none. */
export function siteUrl(site: string | null) {
  const url = site && URL.parse(/^https?:\/\//i.test(site) ? site : `https://${site}`)
  return url && url.hostname.includes('.') ? url.href : null
}

/** "fernandember.example", as people write it. */
export const siteName = (site: string | null) => {
  const url = siteUrl(site)
  return url && new URL(url).host.replace(/^www\./, '')
}
