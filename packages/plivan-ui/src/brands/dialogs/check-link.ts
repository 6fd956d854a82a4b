import { BRANDS_COPY } from '../brands-copy.ts'
import { brandLink, brandLinkValid } from '../entry/brand-link.ts'

const COPY = BRANDS_COPY.create

/** What was typed as a brand's website, and what is wrong with it. */
export function checkLink(typed: string) {
  const link = brandLink(typed)
  if (!link) return { link, error: COPY.linkMissing }
  return { link, error: brandLinkValid(link) ? null : COPY.linkInvalid }
}
