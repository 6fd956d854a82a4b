import { ROUTES } from '../../core/routes.ts'

export type CampaignTab = 'groups' | 'review' | 'activity'

/** The tab that an address opens. */
export function tabOf(pathname: string): CampaignTab {
  if (pathname === ROUTES.campaignsReview) return 'review'
  return pathname === ROUTES.campaignsActivity ? 'activity' : 'groups'
}
