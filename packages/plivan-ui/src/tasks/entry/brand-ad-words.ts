/** An ad of another brand. */
export interface ReferenceAd {
  brand: string
  /** What kind of ad it is, such as "unboxing". */
  format?: string | null
  /** The opening words of the ad. */
  hook?: string | null
}

const QUOTES_AROUND = /^["“”\s]+|["“”\s]+$/g

/** Describes the ad of a brand, as in: Nora's unboxing ad: "Wait for it". */
export function brandAdWords(brand: string, format?: string | null, hook?: string | null) {
  const kind = format?.trim()
  const line = hook?.replace(QUOTES_AROUND, '')
  const ad = [possessive(brand.trim()), kind, 'ad'].filter(Boolean).join(' ')
  return line ? `${ad}: "${line}"` : ad
}

export const possessive = (name: string) => `${name}${/s$/i.test(name) ? "'" : "'s"}`
