import { Button } from '../../../kit/buttons/button.tsx'
import { PIECES_COPY } from '../../../kit/copy/pieces-copy.ts'
import { EmptyState } from '../../../kit/layout/empty-state.tsx'
import { ErrorState } from '../../../kit/layout/error-state.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { Skeleton } from '../../../kit/progress/skeleton.tsx'
import { missionsCopy } from '../missions-copy.ts'
import { ChoiceTile } from './choice-tile.tsx'
import type { MissionCreative, MissionCreatives } from './mission-creatives.ts'
import { RenderTile } from './render-tile.tsx'

const COPY = missionsCopy.ads
const GRID = 'grid grid-cols-2 gap-2.5'

interface CreativePickerProps {
  creatives: MissionCreatives
  selected: string | undefined
  line: (creative: MissionCreative) => string
  onPick: (creative: MissionCreative) => void
  emptyTitle: string
  emptySub: string
}

/** Lets the operator choose one of the Library's finished creatives. */
export function CreativePicker({
  creatives,
  selected,
  line,
  onPick,
  emptyTitle,
  emptySub,
}: CreativePickerProps) {
  const { status, error, list, hasNextPage, loadMore, retry } = creatives
  if (status === 'loading') {
    return (
      <div aria-busy className={GRID}>
        <span className="sr-only">{COPY.loading}</span>
        <Skeleton className="h-17 rounded-md" />
        <Skeleton className="h-17 rounded-md" />
      </div>
    )
  }
  const failure = status === 'error' && (
    <ErrorState
      title={COPY.creativesFailed}
      message={error ?? ''}
      retryLabel={PIECES_COPY.notice.retry}
      onRetry={retry}
    />
  )
  const more = hasNextPage && (
    <Button
      size="sm"
      variant="ghost"
      disabled={status === 'loading-more'}
      onClick={loadMore}
      className="-ml-3 self-start"
    >
      {COPY.loadMore}
    </Button>
  )
  if (list.length === 0) {
    return (
      failure || (
        <div className="flex flex-col gap-3">
          <EmptyState
            size="compact"
            icon={<Icon name="layers" />}
            title={emptyTitle}
            description={emptySub}
          />
          {more}
        </div>
      )
    )
  }
  return (
    <div className="flex flex-col gap-3">
      <div className={GRID}>
        {list.map((creative) => (
          <ChoiceTile
            key={creative.id}
            selected={creative.id === selected}
            leading={<RenderTile creative={creative} size="tile" />}
            title={creative.title}
            sub={line(creative)}
            onPress={() => onPick(creative)}
          />
        ))}
      </div>
      {failure || more}
    </div>
  )
}
