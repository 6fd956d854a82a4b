import type { MetaAudience } from '@plivan/contract/records/meta-account.ts'
import type { useMetaAudiences } from '../../../campaigns/entry/audiences.ts'
import { PIECES_COPY } from '../../../kit/copy/pieces-copy.ts'
import { RadioCard, RadioCardGroup } from '../../../kit/fields/radio-card.tsx'
import { ErrorState } from '../../../kit/layout/error-state.tsx'
import { Badge } from '../../../kit/look/badge.tsx'
import { missionsCopy } from '../missions-copy.ts'
import { audienceSize } from './reach-words.ts'

const COPY = missionsCopy.ads

/** The option that lets Meta choose who sees the ad. */
const NO_AUDIENCE = 'none'

export interface AudienceListProps {
  audiences: ReturnType<typeof useMetaAudiences>
  chosenId: string | undefined
  onChoose: (audience: MetaAudience | undefined) => void
}

/**
 * Lets the operator choose who sees the ad: one of the shop's audiences, or people whom Meta
 * chooses.
 */
export function AudienceList({ audiences, chosenId, onChoose }: AudienceListProps) {
  const { status, error, usable, best, reload } = audiences
  if (status === 'error') {
    return (
      <ErrorState
        title={COPY.audiencesRefused}
        message={error ?? ''}
        retryLabel={PIECES_COPY.notice.retry}
        onRetry={() => void reload()}
      />
    )
  }
  const isLoading = status !== 'ready'
  return (
    <div className="flex flex-col gap-2">
      <RadioCardGroup
        aria-label={COPY.who}
        value={chosenId ?? NO_AUDIENCE}
        onValueChange={(value) => onChoose(usable.find(({ id }) => id === value))}
        className="gap-2"
      >
        <RadioCard
          value={NO_AUDIENCE}
          title={COPY.metaAudience}
          description={COPY.metaAudienceSub}
          className="min-h-14 py-2"
        />
        {usable.map((audience) => (
          <RadioCard
            key={audience.id}
            value={audience.id}
            title={audience.name}
            description={[COPY.audienceKind(audience.kind), audienceSize(audience)]
              .filter(Boolean)
              .join(' · ')}
            right={audience.id === best?.id && <Badge tone="purple">{COPY.bestReturn}</Badge>}
            className="min-h-14 py-2"
          />
        ))}
      </RadioCardGroup>
      {isLoading && <p className="text-13 text-ink-3">{COPY.audiencesLoading}</p>}
      {!isLoading && usable.length === 0 && (
        <p className="text-13 text-ink-3">{COPY.audiencesEmpty}</p>
      )}
    </div>
  )
}
