import type { FollowedAd } from '@plivan/contract/records/followed-ad.ts'
import { SideSection } from '../../../kit/layout/view-frame.tsx'
import { sanitizeUrl } from '../../../kit/media/sanitize-url.ts'
import { REVIEW_COPY } from '../review-copy.ts'
import { followedWords } from './followed-words.ts'

const COPY = REVIEW_COPY.followed

/** The states in which Meta shows an ad. */
const LIVE = ['ACTIVE', 'IN_PROCESS', 'WITH_ISSUES']

interface FollowedSectionProps {
  ad: FollowedAd
  /** What the video changes compared with the ad. */
  change: string | null
}

/** The ad that a result follows, with its figures. */
export function FollowedSection({ ad, change }: FollowedSectionProps) {
  const { kind, purchases, roas, spend, status } = ad
  const { lead, name } = followedWords(ad)
  const url = sanitizeUrl(ad.url)
  const isKnown = kind !== 'competitor' && roas !== null && spend !== null
  const figures = isKnown ? [COPY.purchases(purchases), COPY.roas(roas), COPY.spend(spend)] : []
  const isLive = !status || LIVE.includes(status.toUpperCase())
  return (
    <SideSection title={lead}>
      <p className="text-13 wrap-anywhere text-ink-2">
        {url ? (
          <a
            href={url}
            target="_blank"
            rel="noreferrer"
            className="font-medium text-blue-text hover:underline"
          >
            {name}
          </a>
        ) : (
          name
        )}
        {figures.map((figure) => ` · ${figure}`)}
        {!isLive && ` ${COPY.paused}`}
      </p>
      {change && <p className="text-13 whitespace-pre-line text-ink-2">{change}</p>}
    </SideSection>
  )
}
