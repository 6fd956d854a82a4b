import { z } from 'zod'

/** What the popup offers for signing up. Choosing an offer does not create the discount. */
export const OFFERS = [
  'No gift, only our letters',
  '10% off the first order',
  'Free shipping on the first order',
  'A small gift with the first order',
] as const

/** When the popup shows. */
export const SHOWS = [
  'After 8 seconds, or when leaving',
  'After 15 seconds',
  'Only when leaving',
] as const

/** The label of the popup's button for each offer. */
export const OFFER_BUTTONS: Record<(typeof OFFERS)[number], string> = {
  'No gift, only our letters': 'Sign me up',
  '10% off the first order': 'Get my 10%',
  'Free shipping on the first order': 'Get free shipping',
  'A small gift with the first order': 'Get my gift',
}

/** The settings of the popup on the shop's website. */
const SignupFormSchema = z.object({
  headline: z.string(),
  // An offer that no longer exists is replaced with the one without a gift.
  offer: z.string().pipe(z.enum(OFFERS).catch(OFFERS[0])),
  show: z.string().pipe(z.enum(SHOWS).catch(SHOWS[0])),
  /** Also asks for a phone number. */
  phone: z.boolean(),
  /** Hides the popup from people who have signed up. */
  hide: z.boolean(),
  /** Shows the popup again some days after it was closed. */
  again: z.boolean(),
})

export type SignupForm = z.output<typeof SignupFormSchema>

/** The form as it is stored in the organisation's state. */
export const StoredSignupFormSchema = z.object({ form: SignupFormSchema })

export const NEW_SIGNUP_FORM: SignupForm = {
  headline: 'Good things, now and then',
  offer: OFFERS[0],
  show: SHOWS[0],
  phone: false,
  hide: true,
  again: false,
}
