import { ROUTES } from '../../core/routes.ts'

export type CampaignTab = 'groups' | 'review' | 'activity'

/** Returns the tab for an address. */
export function tabOf(pathname: string): CampaignTab {
  if (pathname === ROUTES.campaignsReview) return 'review'
  return pathname === ROUTES.campaignsActivity ? 'activity' : 'groups'
}
