import { compareUrls, normalizeUrl } from '../checks/addresses.ts'

/** Whether two links lead to the same page, ignoring tracking parameters. */
export function isSamePage(page: string | null | undefined, link: string) {
  const [one, other] = [normalizeUrl(page ?? ''), normalizeUrl(link)]
  return one !== null && other !== null && compareUrls(one, other) === 'same'
}
