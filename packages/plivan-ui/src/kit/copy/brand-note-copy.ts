const body = (fields: string) =>
  `Brand profile has no ${fields}, so ad copy will be generic. Fill it in on `

/** `link` is shown after the text. */
export const BRAND_NOTE_COPY = { body, short: body, link: 'Zorvel OS', dismiss: 'Dismiss' }

export const BRAND_GAP_NAMES = {
  tagline: 'tagline',
  category: 'category',
  about: 'description',
  logo: 'logo',
}

export type BrandGap = keyof typeof BRAND_GAP_NAMES

/** Joins the names of the missing fields, such as "tagline, category or logo". */
export function gapList(gaps: BrandGap[]) {
  const words = gaps.map((gap) => BRAND_GAP_NAMES[gap])
  return [words.slice(0, -1).join(', '), ...words.slice(-1)].filter(Boolean).join(' or ')
}
