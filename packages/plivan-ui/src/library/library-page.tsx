import { LIBRARY_STATUSES } from '@plivan/contract/records/library-query.ts'
import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useCallback, useEffect } from 'react'
import { Navigate, useLocation } from 'react-router'
import { useProductsStore } from '../brands/entry/products-store.ts'
import { useFreshProducts } from '../brands/entry/use-products.ts'
import { ROUTES } from '../core/routes.ts'
import { usePlivan } from '../core/store/plivan-store.ts'
import { Button } from '../kit/buttons/button.tsx'
import { useWindowOpen } from '../kit/layers/window-open.tsx'
import { PageInner } from '../kit/layout/page-frame.tsx'
import { Icon } from '../kit/look/icon.tsx'
import { showFailure } from '../work/answers/show-result.ts'
import { useWorkInMaking } from '../work/jobs/work-in-making.ts'
import { useReviewQueue } from '../work/results/review-queue.ts'
import { TextEditorPlace } from './editing/text-editor-place.tsx'
import { useAskTextBeforeUpload } from './entry/ask-text-before-upload.ts'
import type { TextEditorHost } from './entry/text-editor-host.ts'
import { LibraryDownloadDialog } from './export/library-download-dialog.tsx'
import { useDownloadAll } from './export/use-download-all.ts'
import { libraryFeedKey, today } from './feed/feed-filter.ts'
import { libraryQueriesOf } from './feed/library-pager.ts'
import { useFeedUpdates } from './feed/use-feed-updates.ts'
import { useLibraryFacets } from './feed/use-library-facets.ts'
import { useLibraryFeed } from './feed/use-library-feed.ts'
import { useLibraryTextAnnouncement } from './feed/use-text-events.ts'
import { LibraryFilterBar } from './filters/library-filter-bar.tsx'
import {
  changedFilterCount,
  DEFAULT_LIBRARY_STATUSES,
  feedFilterOf,
  type LibraryFilter,
  NO_FILTER,
  writeLibraryFilter,
} from './filters/library-filter.ts'
import { useLibraryAdsOnly, useLibraryCreatedBy } from './filters/member-choices.ts'
import { useLibraryFilter } from './filters/use-library-filter.ts'
import { LibrarySelectionBar } from './grid/library-selection-bar.tsx'
import { isDownloadable, useSelection } from './grid/use-selection.ts'
import { LibraryImportDialog } from './import/library-import-dialog.tsx'
import { ListedRowsContext } from './items/text-version.ts'
import { LibraryContent } from './library-content.tsx'
import { LIBRARY_COPY as COPY } from './library-copy.ts'
import { LibraryFirstPage } from './library-first-page.tsx'
import { LibraryHead } from './library-head.tsx'
import { LibraryItemView } from './library-item-view.tsx'
import { jobStillMaking } from './making/generating-tiles.ts'
import { useStatusCounts } from './making/use-making-tiles.ts'
import { deepLinkOf } from './review/deep-link.ts'
import { LibraryReview } from './review/library-review.tsx'
import { LibrarySeenContext, useLibrarySeenVisit } from './seen/seen-visit.ts'
import { useOpenedItem } from './use-opened-item.ts'

interface LibraryPageProps {
  TextEditor: TextEditorHost
}

/**
 * Two of the page's sub-addresses redirect to the items that are waiting for the operator's review.
 */
export function LibraryPage({ TextEditor }: LibraryPageProps) {
  const kind = deepLinkOf(useLocation().pathname)?.kind
  return kind === 'approve' || kind === 'pending' ? (
    <Navigate replace to={`${ROUTES.library}?${writeLibraryFilter(NOTHING, WAITING)}`} />
  ) : (
    <Library TextEditor={TextEditor} />
  )
}

const NOTHING = new URLSearchParams()
const WAITING: LibraryFilter = { ...NO_FILTER, status: ['review'] }
const EVERYTHING = { status: LIBRARY_STATUSES, archived: true }

/** All creatives in one grid, preceded by those that are being made. */
function Library({ TextEditor }: LibraryPageProps) {
  // Approving a photo may have added its product to the catalogue.
  useFreshProducts()
  // Loaded early, so that the setting is known when the operator uploads something.
  useAskTextBeforeUpload()
  const creators = useLibraryCreatedBy()
  const adsOnly = useLibraryAdsOnly()
  const { filter, update, latest } = useLibraryFilter(creators.by)
  const choices = { adsOnly: adsOnly.on, today: today() }
  const feedFilter = feedFilterOf(filter, choices)
  const list = useLibraryFeed(feedFilter)
  const revision = useFeedUpdates(list)
  const facets = useLibraryFacets(feedFilter, revision)
  const announcement = useLibraryTextAnnouncement(list.items)
  const picks = useSelection({ ...list, rowsNow: list.feed.rows })
  const download = useDownloadAll()
  const visit = useLibrarySeenVisit()
  const {
    opened,
    setOpened,
    change: changeOpened,
  } = useOpenedItem(libraryFeedKey(feedFilter), list.items)

  const isBoardKnown = usePlivan(
    ({ boardLoaded, boardError }) => boardLoaded || boardError !== null,
  )
  const queue = useReviewQueue()
  const work = useWorkInMaking(useProductsStore(({ real }) => real))
  const tickets = usePlivan((state) => state.tickets)
  const statusCounts = useStatusCounts(
    { items: list.items, work, frameCards: queue.frameCards, tickets, filter: feedFilter },
    facets?.status ?? null,
  )
  const isFiltered = changedFilterCount(filter) > 0
  const hasPutAway = Boolean(facets?.archived || facets?.status.rejected)
  const isFirstPage =
    !isFiltered &&
    isBoardKnown &&
    list.status === 'ready' &&
    list.items.length === 0 &&
    !work.some(jobStillMaking) &&
    !hasPutAway
  // If only some statuses are selected, the hidden items may simply have another status.
  const isPutAway =
    !isFiltered ||
    (hasPutAway && DEFAULT_LIBRARY_STATUSES.every((one) => filter.status.includes(one)))

  const isCovered = useWindowOpen()
  const { cover, opened: markOpened } = visit
  useEffect(() => cover(isCovered), [cover, isCovered])

  const open = useCallback(
    (item: LibraryItem) => {
      markOpened(item)
      setOpened(item)
    },
    [markOpened, setOpened],
  )

  function change(patch: Partial<LibraryFilter>) {
    update(patch)
    if (patch.createdBy === undefined) return
    creators.set(patch.createdBy ?? []).catch((error: unknown) => {
      showFailure(error, 'library_created_by', COPY.filters.createdByFailed)
    })
  }

  return (
    <ListedRowsContext value={list.feed.rows}>
      <LibrarySeenContext value={visit}>
        <PageInner width="wide" className="flex min-h-full flex-col">
          <LibraryHead feed={list} sets={queue.sets} isFirstPage={isFirstPage} />
          {isFirstPage ? (
            <LibraryFirstPage />
          ) : (
            <>
              <LibraryFilterBar
                filter={filter}
                onChange={change}
                onClear={() => change(NO_FILTER)}
                facets={facets}
                statusCounts={statusCounts}
                support={list}
                adsOnly={adsOnly}
                actions={
                  <>
                    <Button
                      size="icon-sm"
                      aria-label={COPY.downloadAll}
                      title={COPY.downloadAll}
                      disabled={list.items.length === 0}
                      onClick={() =>
                        download.open({
                          method: 'download_all',
                          queries: libraryQueriesOf(feedFilterOf(latest(), choices)),
                          keep: isDownloadable,
                        })
                      }
                    >
                      <Icon name="download" />
                    </Button>
                    <Button
                      size="sm"
                      variant="toggle"
                      aria-pressed={picks.selecting}
                      onClick={picks.selecting ? picks.clear : picks.begin}
                    >
                      <Icon name="check-circle" />
                      {COPY.pick.start}
                    </Button>
                  </>
                }
              />
              {/* Placed before the tiles, so that keyboard users reach it without tabbing
                  through all of them. */}
              {picks.selecting && <LibrarySelectionBar picks={picks} />}
              <LibraryContent
                list={list}
                filter={feedFilter}
                work={work}
                queue={queue}
                isBoardKnown={isBoardKnown}
                isFiltered={isFiltered}
                isPutAway={isPutAway}
                picks={picks}
                onOpen={open}
                onClearFilters={() => change(isPutAway ? EVERYTHING : NO_FILTER)}
              />
            </>
          )}
          <p role="status" className="sr-only">
            {announcement}
          </p>
        </PageInner>
        <LibraryItemView
          item={opened}
          list={list}
          onOpen={open}
          onChanged={(item) => {
            list.feed.replace(item)
            changeOpened(item)
          }}
          onClose={() => setOpened(null)}
        />
        <LibraryReview />
        <TextEditorPlace TextEditor={TextEditor} list={list} />
        <LibraryDownloadDialog download={download} />
        <LibraryImportDialog />
      </LibrarySeenContext>
    </ListedRowsContext>
  )
}
