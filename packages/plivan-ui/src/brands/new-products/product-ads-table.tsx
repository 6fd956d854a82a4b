import type { ProductAdRow, ProductAdsView } from '@plivan/contract/records/product-ads.ts'
import { usePressGuard } from '../../kit/layers/press-guard.tsx'
import { Card } from '../../kit/layout/card.tsx'
import { Badge } from '../../kit/look/badge.tsx'
import { toneFillClass } from '../../kit/look/tones.ts'
import { Skeleton } from '../../kit/progress/skeleton.tsx'
import { Table, Tbody, Td, Th, Thead, Tr } from '../../kit/tables/table.tsx'
import { cn } from '../../lib/cn.ts'
import { RowActions } from './product-ad-actions.tsx'
import {
  type AdKind,
  productAdFollowed,
  productAdHref,
  productAdKey,
  productAdPill,
  productAdProgress,
  productAdReason,
  productAdSubline,
} from './product-ad-row.ts'
import { PRODUCT_ADS_COPY as COPY } from './product-ads-copy.ts'
import { ProductPhoto } from './product-photo.tsx'

interface ProductAdsTableProps {
  view: ProductAdsView
  now: number
  /** The operator's user id. */
  me: string | undefined
  busy: Readonly<Record<string, 'make' | 'retry'>>
  /** Another tab or search is being read. */
  reading: boolean
  onMake: (row: ProductAdRow) => void
  onRetry: (row: ProductAdRow) => void
}

const WIDTHS = {
  product: '',
  state: 'w-62 @max-[1100px]/page:w-50',
  images: 'w-32 @max-[1100px]/page:w-26',
  videos: 'w-26 @max-[1100px]/page:w-19',
  followed: 'w-46 @max-[1100px]/page:w-36',
  actions: 'w-53 @max-[1100px]/page:w-46',
}
/** Hides the counts on a narrow page, which still shows the status of the ads. */
const COUNTS = '@max-[980px]/page:hidden'
const CELL = 'px-2 first:pl-5 last:pr-5 @max-[1100px]/page:px-1.5'

export function ProductAdsTable({
  view,
  now,
  me,
  busy,
  reading,
  onMake,
  onRetry,
}: ProductAdsTableProps) {
  // A newly found product moves all rows down, so a late press could hit the wrong one.
  const { region } = usePressGuard(view.items.map(productAdKey).join())
  return (
    <Card className="overflow-x-auto overflow-y-hidden">
      <Table
        aria-busy={reading}
        className={cn(
          'min-w-232 table-fixed transition-opacity duration-micro @max-[980px]/page:min-w-0',
          reading && 'opacity-60',
        )}
      >
        <caption className="sr-only">{COPY.caption}</caption>
        <Thead>
          <tr>
            <Th className={cn(CELL, WIDTHS.product)}>{COPY.columns.product}</Th>
            <Th className={cn(CELL, WIDTHS.state)}>{COPY.columns.state}</Th>
            <Th className={cn(CELL, COUNTS, WIDTHS.images)}>{COPY.columns.images}</Th>
            <Th className={cn(CELL, COUNTS, WIDTHS.videos)}>{COPY.columns.videos}</Th>
            <Th className={cn(CELL, COUNTS, WIDTHS.followed)}>{COPY.columns.followed}</Th>
            <Th className={cn(CELL, WIDTHS.actions)}>
              <span className="sr-only">{COPY.columns.actions}</span>
            </Th>
          </tr>
        </Thead>
        <Tbody {...region}>
          {view.items.map((row) => (
            <Tr key={productAdKey(row)} data-state={row.state}>
              <Td className={cn(CELL, 'h-18')}>
                <ProductCell row={row} subline={productAdSubline(row, now, me)} />
              </Td>
              <Td className={CELL}>
                <StateCell row={row} />
              </Td>
              <Td className={cn(CELL, COUNTS)}>
                <ProgressCell row={row} kind="image" target={view.images} />
              </Td>
              <Td className={cn(CELL, COUNTS)}>
                <ProgressCell row={row} kind="video" target={view.videos} />
              </Td>
              <Td className={cn(CELL, COUNTS)}>
                <FollowedCell row={row} />
              </Td>
              <Td className={CELL}>
                <RowActions
                  row={row}
                  per={view}
                  busy={busy[productAdKey(row)]}
                  onMake={onMake}
                  onRetry={onRetry}
                />
              </Td>
            </Tr>
          ))}
        </Tbody>
      </Table>
    </Card>
  )
}

function ProductCell({ row, subline }: { row: ProductAdRow; subline: string }) {
  const href = productAdHref(row)
  return (
    <div className="flex min-w-0 items-center gap-3">
      <ProductPhoto row={row} className="size-11.5 rounded-sm" />
      <div className="min-w-0">
        {href ? (
          <a
            href={href}
            target="_blank"
            rel="noreferrer"
            title={COPY.productLink(row.title)}
            className="line-clamp-2 rounded-4 font-medium text-ink-1 hover:underline"
          >
            {row.title}
          </a>
        ) : (
          <span title={row.title} className="line-clamp-2 font-medium text-ink-1">
            {row.title}
          </span>
        )}
        <span title={subline} className="block truncate text-12 text-ink-3">
          {subline}
        </span>
      </div>
    </div>
  )
}

function StateCell({ row }: { row: ProductAdRow }) {
  const { tone, label, working } = productAdPill(row)
  const reason = productAdReason(row)
  return (
    <>
      <Badge tone={tone} shape="pill" className="gap-1.5">
        <span
          className={cn(
            'size-1.5 rounded-pill',
            toneFillClass(tone),
            working && 'animate-blink',
            tone === 'neutral' && 'opacity-50',
          )}
        />
        {label}
      </Badge>
      {reason && (
        <p title={reason} className="mt-1 line-clamp-2 max-w-60 text-12 text-ink-3">
          {reason}
        </p>
      )}
    </>
  )
}

interface ProgressCellProps {
  row: ProductAdRow
  kind: AdKind
  target: number
}

/** One small box for each picture or video. */
function ProgressCell({ row, kind, target }: ProgressCellProps) {
  const progress = productAdProgress(row, kind, target)
  if (!progress) return <None />
  const { done, of, running } = progress
  const lookOf = (place: number) => {
    if (place < done) return 'bg-green'
    return place < done + running ? 'animate-blink bg-blue' : 'bg-glass-3'
  }
  return (
    <>
      <span aria-hidden className="flex flex-wrap gap-1">
        {Array.from({ length: of }, (_, place) => (
          <span key={place} className={cn('size-3 rounded-3', lookOf(place))} />
        ))}
      </span>
      <span className="mt-1 block text-12 text-ink-3 tabular-nums">{COPY.progress(done, of)}</span>
    </>
  )
}

function FollowedCell({ row }: { row: ProductAdRow }) {
  const followed = productAdFollowed(row)
  if (!followed) return <None />
  const { own, competitor, ownPct } = followed
  return (
    <>
      <span aria-hidden className="flex h-1 max-w-28 gap-0.5">
        <span className="rounded-pill bg-blue" style={{ width: `${ownPct}%` }} />
        <span className="flex-1 rounded-pill bg-glass-3" />
      </span>
      <span className="mt-1.5 block text-12 text-ink-3 tabular-nums">
        <Strong>{own}</Strong> {COPY.ours} · <Strong>{competitor}</Strong>{' '}
        {COPY.competitors(competitor)}
      </span>
    </>
  )
}

const Strong = ({ children }: { children: number }) => (
  <strong className="font-semibold text-ink-1">{children}</strong>
)

const None = () => <span className="text-ink-3">{COPY.none}</span>

const LOADING_ROWS = ['w-36', 'w-28', 'w-40', 'w-32', 'w-24']

/** Placeholders as high as the rows that replace them. */
export const RowsLoading = () => (
  <Card aria-busy aria-label={COPY.loading} className="pt-9">
    {LOADING_ROWS.map((width) => (
      <div key={width} className="flex h-18 items-center gap-3 px-5 shadow-hairline-t">
        <Skeleton className="size-11.5" />
        <span className="flex flex-1 flex-col gap-2">
          <Skeleton className={cn('h-2.5 rounded-pill', width)} />
          <Skeleton className="h-2 w-20 rounded-pill" />
        </span>
        <Skeleton className="h-5.5 w-28 rounded-pill" />
        <Skeleton className="ml-16 h-2.5 w-14 rounded-pill" />
        <Skeleton className="ml-10 h-2.5 w-14 rounded-pill" />
      </div>
    ))}
  </Card>
)
