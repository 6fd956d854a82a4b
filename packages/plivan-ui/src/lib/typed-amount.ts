/**
 * Thousands may be grouped. "1.250" and "12,50" may mean either of two amounts, so that neither is
 * taken.
 */
const AMOUNT = /^[$€£]?\s*(\d{1,3}(?:,\d{3})+|\d+)(\.\d{1,2})?$/

/** The amount of money that somebody typed, such as "$1,250.50". */
export function typedAmount(text: string) {
  const [, whole, cents = ''] = AMOUNT.exec(text.trim()) ?? []
  return whole ? Number(whole.replaceAll(',', '') + cents) : undefined
}
