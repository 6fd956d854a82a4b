import { type ReactNode, useId } from 'react'
import { createOneAtATime } from '../../../core/actions/one-at-a-time.ts'
import { Button } from '../../../kit/buttons/button.tsx'
import { LoadingButton } from '../../../kit/buttons/loading-button.tsx'
import { Badge } from '../../../kit/look/badge.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { Spinner } from '../../../kit/progress/spinner.tsx'
import { Td, Tr } from '../../../kit/tables/table.tsx'
import type { PublishedAd } from '../../state/publish-batches.ts'
import { pageNameOf, type PagesRead } from '../card/publish-pages.ts'
import { PUBLISH_COPY } from '../publish-copy.ts'
import { PublishedPicture } from './published-picture.tsx'
import type { PublishedRow } from './published-rows.ts'

const COPY = PUBLISH_COPY.published
const retries = createOneAtATime()

/**
 * Hides a cell next to the assistant, where there is no room for both the ad's name and the page's
 * name.
 */
export const WIDE_ONLY = '@max-[760px]/page:hidden'

interface JustPublishedRowProps {
  row: PublishedRow
  pages: PagesRead
  canRetry: boolean
  /** True while the ad set's list is being published. */
  isBusy: boolean
  onRetry: () => Promise<void>
  controls: ReactNode
}

export function JustPublishedRow({
  row,
  pages,
  canRetry,
  isBusy,
  onRetry,
  controls,
}: JustPublishedRowProps) {
  const { entry, ad } = row
  const reasonId = useId()
  const isRetrying = retries.useIsRunning(row.key)
  const name = ad?.name ?? entry.name
  const isTrial = entry.status === 'done' && !entry.adId && !entry.unsure
  return (
    <Tr data-state={entry.status} className="*:h-13 *:py-1">
      <Td>
        <span className="flex min-w-0 items-center gap-3">
          <PublishedPicture row={row} />
          <span title={name} className="truncate font-medium">
            {name}
          </span>
        </span>
      </Td>
      <Td tone="muted" className={`truncate ${WIDE_ONLY}`}>
        {pageNameOf(pages, entry.pageId)}
      </Td>
      <Td>
        <State status={entry.status} />
      </Td>
      {entry.status === 'failed' ? (
        <Td colSpan={2}>
          <span className="flex items-center justify-end gap-3">
            <span
              id={reasonId}
              className="line-clamp-2 text-13 text-red-text @max-[760px]/page:line-clamp-3"
            >
              {entry.error}
            </span>
            <Button
              size="sm"
              aria-describedby={reasonId}
              title={canRetry ? undefined : COPY.cannotRetry}
              disabled={!canRetry || isBusy || isRetrying}
              aria-busy={isRetrying}
              onClick={() => void retries.run(row.key, onRetry)}
              className={canRetry ? undefined : 'disabled:pointer-events-auto'}
            >
              <LoadingButton isLoading={isRetrying} loadingText={COPY.tryAgain}>
                <Icon name="refresh" />
                {COPY.tryAgain}
              </LoadingButton>
            </Button>
          </span>
        </Td>
      ) : isTrial ? (
        <Td colSpan={2} tone="muted">
          {COPY.trial}
        </Td>
      ) : (
        (controls ?? <Td colSpan={2} />)
      )}
    </Tr>
  )
}

function State({ status }: Pick<PublishedAd, 'status'>) {
  if (status === 'done') return <Badge tone="green">{COPY.done}</Badge>
  if (status === 'failed') {
    return (
      <Badge tone="red">
        <Icon name="alert" />
        {COPY.failed}
      </Badge>
    )
  }
  return (
    <Badge tone="blue">
      <Spinner size="sm" tone="current" />
      {COPY.publishing}
    </Badge>
  )
}
