import type { ProductAdRow } from '@plivan/contract/records/product-ads.ts'
import { useEffect, useState } from 'react'
import { useSearchParams } from 'react-router'
import { errorCodeOf, track } from '../../core/analytics/track.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { PageHead } from '../../frame/page-head.tsx'
import { Button } from '../../kit/buttons/button.tsx'
import { LoadingButton } from '../../kit/buttons/loading-button.tsx'
import { FilterSearch } from '../../kit/filters/filter-search.tsx'
import { EmptyState } from '../../kit/layout/empty-state.tsx'
import { ErrorState } from '../../kit/layout/error-state.tsx'
import { PageInner } from '../../kit/layout/page-frame.tsx'
import { Tabs, TabsContent, TabsCount, TabsList, TabsTrigger } from '../../kit/layout/tabs.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { useDocumentHidden } from '../../kit/watch/document-hidden.ts'
import { useServerNow } from '../../kit/watch/now.ts'
import { MINUTE } from '../../lib/times.ts'
import { useLibraryLiveRefresh } from '../../library/entry/live-refresh.ts'
import { showFailure } from '../../work/answers/show-result.ts'
import { MakeAdsDialog } from './make-ads-dialog.tsx'
import { PRODUCT_ADS_COPY as COPY } from './product-ads-copy.ts'
import { makeClicked, pageViewed } from './product-ads-events.ts'
import { ProductAdsNotices, ProductAdsStrip } from './product-ads-facts.tsx'
import {
  loadProductAds,
  makeProductAds,
  PRODUCT_ADS_PAGE,
  PRODUCT_ADS_TABS,
  readProductAdsAnew,
  retryProductAds,
  showProductAds,
  useProductAdsStore,
} from './product-ads-store.ts'
import { ProductAdsTable, RowsLoading } from './product-ads-table.tsx'
import { productAdsRefreshDelay } from './refresh-events.ts'
import { runCheck } from './run-check.ts'

/** A pause in typing of this length starts the search. */
const PRODUCT_ADS_SEARCH_DEBOUNCE_MS = 300
const PRODUCT_ADS_POLL_MS = MINUTE

/** The products that went live on the marketplace, each with the ads that are made for it. */
export function NewProductsPage() {
  const { view, checking, status } = useProductAdsStore()
  const { tab, setTab, search, setSearch, showMore } = useShownList()
  const now = useServerNow()
  useFreshList()

  return (
    <PageInner width="wide">
      <PageHead
        title={COPY.title}
        sub={COPY.sub(view)}
        actions={
          <Button
            type="button"
            variant="primary"
            aria-disabled={checking}
            onClick={() => void runCheck()}
          >
            <LoadingButton isLoading={checking} loadingText={COPY.checking}>
              <Icon name="refresh" />
              {COPY.check}
            </LoadingButton>
          </Button>
        }
      />
      {view && <ProductAdsNotices view={view} now={now} />}
      {view && <ProductAdsStrip view={view} now={now} />}
      {/* Reserves the height of the line that appears here, so that nothing moves. */}
      {!view && status !== 'error' && <div className="mb-2 h-11" />}
      <Tabs value={tab} onValueChange={setTab}>
        <div className="flex items-center gap-4 shadow-hairline-b">
          <TabsList
            aria-label={COPY.tabs.label}
            className="flex-1 shadow-none @max-[660px]/page:gap-4"
          >
            {PRODUCT_ADS_TABS.map((name) => (
              <TabsTrigger key={name} value={name}>
                {COPY.tabs[name]}
                {view && <TabsCount>{view.counts[name]}</TabsCount>}
              </TabsTrigger>
            ))}
          </TabsList>
          <FilterSearch
            value={search}
            onValueChange={setSearch}
            placeholder={COPY.search}
            className="shrink"
          />
        </div>
        <TabsContent value={tab} className="pt-4">
          <ShownProducts now={now} onSearchEnd={() => setSearch('')} onMore={showMore} />
        </TabsContent>
      </Tabs>
    </PageInner>
  )
}

/** Which rows to load. The tab is kept in the address, and the search waits for a pause in typing. */
function useShownList() {
  const [query, setQuery] = useSearchParams()
  const tab = PRODUCT_ADS_TABS.find((known) => known === query.get('tab')) ?? 'all'
  const [search, setSearch] = useState('')
  const [asked, setAsked] = useState('')
  const [limit, setLimit] = useState(PRODUCT_ADS_PAGE)

  useEffect(() => {
    const timer = setTimeout(() => setAsked(search.trim()), PRODUCT_ADS_SEARCH_DEBOUNCE_MS)
    return () => clearTimeout(timer)
  }, [search])
  useEffect(() => {
    void showProductAds({ tab, search: asked, limit })
  }, [tab, asked, limit])

  return {
    tab,
    setTab: (next: string) => {
      setLimit(PRODUCT_ADS_PAGE)
      setQuery(next === 'all' ? {} : { tab: next }, { replace: true })
    },
    search,
    setSearch,
    showMore: () => setLimit((before) => before + PRODUCT_ADS_PAGE),
  }
}

/** Reloads the list when work has progressed, and every minute while the window is visible. */
function useFreshList() {
  const isHidden = useDocumentHidden()
  useLibraryLiveRefresh(() => void loadProductAds(), productAdsRefreshDelay)
  useEffect(() => {
    if (isHidden) return
    const timer = setInterval(() => void loadProductAds(), PRODUCT_ADS_POLL_MS)
    return () => clearInterval(timer)
  }, [isHidden])
  // Another tab or search does not count as another visit.
  const hasAnswer = useProductAdsStore(({ view, status }) => view !== null || status === 'error')
  useEffect(() => {
    if (hasAnswer) track('product_ads_viewed', pageViewed(useProductAdsStore.getState()))
  }, [hasAnswer])
}

interface ShownProductsProps {
  now: number
  onSearchEnd: () => void
  onMore: () => void
}

function ShownProducts({ now, onSearchEnd, onMore }: ShownProductsProps) {
  const { status, view, error, errorCode, filter, busy } = useProductAdsStore()
  const reading = status === 'loading'
  const me = usePlivan(({ session }) => session?.user.id)
  const [making, setMaking] = useState<ProductAdRow | null>(null)

  if (status === 'error' || (error !== null && !view)) {
    return (
      <ErrorState
        title={COPY.loadFailed}
        message={error}
        code={errorCode}
        retryLabel={COPY.retry}
        onRetry={() => void readProductAdsAnew()}
      />
    )
  }
  if (!view || (reading && view.items.length === 0)) return <RowsLoading />
  const shownOf = view.counts[filter.tab]
  return (
    <>
      {error !== null && <p className="mb-3 text-12 text-ink-3">{COPY.stale}</p>}
      {view.items.length > 0 ? (
        <ProductAdsTable
          view={view}
          now={now}
          me={me}
          busy={busy}
          reading={reading}
          onMake={setMaking}
          onRetry={(row) => void retry(row)}
        />
      ) : (
        <NoProducts search={filter.search} isAll={filter.tab === 'all'} onSearchEnd={onSearchEnd} />
      )}
      {view.items.length >= filter.limit && shownOf > view.items.length && (
        <div className="mt-4 flex justify-center">
          <Button type="button" disabled={reading} onClick={onMore}>
            {COPY.more}
          </Button>
        </div>
      )}
      <MakeAdsDialog row={making} per={view} onMake={make} onClose={() => setMaking(null)} />
    </>
  )
}

const NoProducts = ({
  search,
  isAll,
  onSearchEnd,
}: {
  search: string
  isAll: boolean
  onSearchEnd: () => void
}) =>
  search ? (
    <EmptyState
      title={<span className="wrap-anywhere">{COPY.empty.noMatch(search)}</span>}
      action={
        <Button size="sm" onClick={onSearchEnd}>
          {COPY.empty.clearSearch}
        </Button>
      }
    />
  ) : (
    <EmptyState
      icon={<Icon name="package" />}
      title={isAll ? COPY.empty.title : COPY.empty.tab}
      description={isAll && COPY.empty.text}
      action={isAll && <Button onClick={() => void runCheck()}>{COPY.check}</Button>}
    />
  )

/** Resolves to true if the ads were started. */
async function make(row: ProductAdRow) {
  const { view } = useProductAdsStore.getState()
  try {
    await makeProductAds(row)
    track('product_ads_make_clicked', makeClicked(row, view, { ok: true }))
    return true
  } catch (error) {
    const failed = { ok: false, error_code: errorCodeOf(error) }
    track('product_ads_make_clicked', makeClicked(row, view, failed))
    showFailure(error, 'product_ads_make', COPY.actions.makeFailed)
    return false
  }
}

async function retry(row: ProductAdRow) {
  try {
    await retryProductAds(row)
  } catch (error) {
    showFailure(error, 'product_ads_retry', COPY.actions.makeFailed)
  }
}
