import type { FollowedAd } from '@plivan/contract/records/followed-ad.ts'
import { REVIEW_COPY } from '../review-copy.ts'

const COPY = REVIEW_COPY.followed

/** Names the ad that a result follows. An ad without a name is identified by its id. */
export function followedWords({ kind, name, adId }: FollowedAd) {
  const isUnnamed = name.trim() === '' || name.trim() === adId
  if (isUnnamed) return { lead: COPY.unnamed, name: adId }
  return { lead: kind === 'competitor' ? COPY.competitor : COPY.own, name: `"${name}"` }
}

export function followedText(ad: FollowedAd) {
  const brand = ad.kind === 'competitor' ? ad.brand?.trim() : null
  if (brand) return COPY.described(brand, ad.format ?? null, ad.hook ?? null)
  const { lead, name } = followedWords(ad)
  return `${lead} ${name}`
}
