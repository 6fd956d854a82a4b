import type { BillingVisible } from '@plivan/contract/records/billing.ts'

/** The card that is charged, or null. */
export const shownCard = ({ paymentMethods, paymentMethod }: BillingVisible) =>
  paymentMethods.find(({ isDefault }) => isDefault) ?? paymentMethod ?? null

/** "visa" becomes "Visa". */
export function cardBrand(brand: string) {
  const name = brand.trim() || 'card'
  return name.charAt(0).toUpperCase() + name.slice(1)
}
