/**
 * Thousands may be grouped. "1.250" and "12,50" may mean either of two amounts, so that neither is
 * taken.
 */
const AMOUNT = /^(\d{1,3}(?:,\d{3})+|\d+)(\.\d{1,2})?$/

/** The amount of money that somebody typed, such as "$1,250.50". */
export function typedAmount(text: string) {
  const [, whole, cents = ''] = AMOUNT.exec(withoutSign(text)) ?? []
  return whole ? Number(whole.replaceAll(',', '') + cents) : undefined
}

/** People type the currency's sign, though the field shows it. */
const withoutSign = (text: string) => text.trim().replace(/^\p{Sc}\s*/u, '')
