import { compareUrls, normalizeUrl, partsOf } from '../checks/addresses.ts'

/** Whether two links lead to the same page, ignoring tracking parameters. */
export function isSamePage(page: string | null | undefined, link: string) {
  const [one, other] = [normalizeUrl(page ?? ''), normalizeUrl(link)]
  return one !== null && other !== null && compareUrls(one, other) === 'same'
}

/** Also compares the part after "#", because a shop may show several products on one page. */
export const isSamePlace = (page: string | null | undefined, link: string) =>
  isSamePage(page, link) && partsOf(page ?? '')?.hash === partsOf(link)?.hash
