import { Link } from 'react-router'
import { lockHolds } from '../account/entry/plan-lock.ts'
import { track } from '../core/analytics/track.ts'
import { ROUTES } from '../core/routes.ts'
import { PageHead } from '../frame/page-head.tsx'
import { Button, type ButtonProps } from '../kit/buttons/button.tsx'
import { Icon } from '../kit/look/icon.tsx'
import { Skeleton } from '../kit/progress/skeleton.tsx'
import type { MakingSet } from '../work/results/making-sets.ts'
import type { LibraryFeedState } from './feed/feed-state.ts'
import { ImportButton } from './import/import-button.tsx'
import { LIBRARY_COPY as COPY } from './library-copy.ts'

interface LibraryHeadProps {
  feed: Pick<LibraryFeedState, 'items' | 'total' | 'hasNextPage' | 'status'>
  sets: readonly MakingSet[]
  /** Whether nothing has ever been made in this Library. */
  isFirstPage: boolean
}

export function LibraryHead({ feed, sets, isFirstPage }: LibraryHeadProps) {
  const { items, total, hasNextPage, status } = feed
  const isCounted = status !== 'loading' && (status !== 'error' || items.length > 0)
  const counts = {
    loaded: items.length,
    total,
    more: hasNextPage,
    making: sets.length,
    makingAtVideos: sets.filter(({ stop }) => stop === 'videos').length,
  }
  return (
    <PageHead
      title={COPY.title}
      sub={
        !isFirstPage && (
          // Reserves the height of the counts, so that the layout does not shift when they load.
          <span className="flex min-h-5 items-center">
            {isCounted
              ? COPY.sub(counts)
              : status === 'loading' && (
                  <Skeleton className="inline-block h-2.5 w-56 rounded-pill" />
                )}
          </span>
        )
      }
      actions={
        <>
          <ImportButton />
          <NewCreative variant={isFirstPage ? 'secondary' : 'primary'} />
        </>
      }
    />
  )
}

const NewCreative = ({ variant }: Pick<ButtonProps, 'variant'>) => (
  <Button asChild variant={variant}>
    <Link
      to={ROUTES.plivan}
      onClick={(event) => {
        track('library_new_creative_clicked', { surface: 'head' })
        if (lockHolds('creative', 'library_new_creative')) event.preventDefault()
      }}
    >
      <Icon name="plus" />
      {COPY.newCreative}
    </Link>
  </Button>
)
