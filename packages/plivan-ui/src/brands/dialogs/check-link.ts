import { BRANDS_COPY } from '../brands-copy.ts'
import { brandLink, brandLinkValid } from '../entry/brand-link.ts'

const COPY = BRANDS_COPY.create

/** Reads a typed brand website. Returns its link, with an error if it is missing or not valid. */
export function checkLink(typed: string) {
  const link = brandLink(typed)
  if (!link) return { link, error: COPY.linkMissing }
  return { link, error: brandLinkValid(link) ? null : COPY.linkInvalid }
}
