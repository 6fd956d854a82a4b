import { brandLink, brandLinkValid } from '../../brands/entry/brand-link.ts'
import { loadOnboarding } from '../gate/onboarding-record.ts'

/** The website that the shop named in the start steps, or an empty string. */
export async function shopWebsite() {
  const record = await loadOnboarding()
  const link = brandLink(record?.link ?? '')
  return brandLinkValid(link) ? link : ''
}
