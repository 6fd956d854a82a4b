import { html } from 'hono/html'
import { z } from 'zod'
import { refuse } from '../http/refuse.ts'
import type { BillingAccount } from './billing-account.ts'

/** The card details as typed on a payment page. */
export const CardSchema = z.object({ number: z.string().default('') })

const DECLINED_END = '0002'
const BRANDS: Record<string, string> = { 3: 'amex', 4: 'visa', 5: 'mastercard' }

export function cardOf(
  { number }: z.output<typeof CardSchema>,
  holderId: string,
): BillingAccount['card'] {
  const digits = number.replace(/\D/g, '')
  if (digits.length < 12) refuse('VALIDATION', 'Type the whole number of the card.')
  if (digits.endsWith(DECLINED_END)) refuse('CONFLICT', 'This card was declined. Use another one.')
  const brand = BRANDS[digits.charAt(0)] ?? 'card'
  return { brand, last4: digits.slice(-4), expMonth: 8, expYear: 2031, declines: false, holderId }
}

export const cardWords = ({ brand, last4 }: NonNullable<BillingAccount['card']>) =>
  `${brand.charAt(0).toUpperCase()}${brand.slice(1)} ending in ${last4}`

export const cardField = html`<label for="number">Card number</label>
  <input
    id="number"
    name="number"
    value="4242 4242 4242 4242"
    inputmode="numeric"
    autocomplete="off"
    required
    autofocus
  />
  <p class="quiet" style="margin-top: 8px">
    No money moves here. Any number will do; one that ends in 0002 is declined.
  </p>`

export const dollars = (cents: number) =>
  (cents / 100).toLocaleString('en-US', { style: 'currency', currency: 'USD' })
