/** Commas may group thousands. "1.250" and "12,50" are ambiguous and therefore rejected. */
const AMOUNT = /^(\d{1,3}(?:,\d{3})+|\d+)(\.\d{1,2})?$/

/** Parses a typed amount of money, such as "$1,250.50". Undefined if the text is not an amount. */
export function typedAmount(text: string) {
  const [, whole, cents = ''] = AMOUNT.exec(withoutSign(text)) ?? []
  return whole ? Number(whole.replaceAll(',', '') + cents) : undefined
}

/** People type the currency sign although the field already shows it. */
const withoutSign = (text: string) => text.trim().replace(/^\p{Sc}\s*/u, '')
