import { ProductPicture } from '../../brands/entry/product-picture.tsx'
import { AiMark } from '../../kit/look/ai-mark.tsx'
import { Skeleton } from '../../kit/progress/skeleton.tsx'
import { draftSummary } from '../brief/draft-summary.ts'
import { type CreativeDraft, hasProduct } from '../plan/draft.ts'
import { PLIVAN_COPY } from '../plivan-copy.ts'
import { SummaryText } from './summary-text.tsx'

interface PlanWordsProps {
  draft: CreativeDraft
  /** Whether the page is about to choose a product. */
  loading: boolean
  previewUrl: string | undefined
}

/** The plan in words: what will be made, and for which product. */
export function PlanWords({ draft, loading, previewUrl }: PlanWordsProps) {
  if (!hasProduct(draft)) {
    if (loading) return <PlanWordsSkeleton />
    return <p className="text-14 text-amber-text">{PLIVAN_COPY.summary.noProduct}</p>
  }
  const summary = draftSummary(draft)
  return (
    <>
      <div className="mb-4 flex items-center gap-3.5">
        <div className="relative size-11 shrink-0">
          <div className="size-full overflow-hidden rounded-10">
            <ProductPicture product={draft.product} previewUrl={previewUrl} size="row" />
          </div>
          <AiMark className="absolute -right-1.5 -bottom-1.5 size-[18px] bg-bg-3 bg-linear-to-b from-blue-tint to-blue-tint" />
        </div>
        <div className="min-w-0">
          <div className="text-13 text-ink-3">{PLIVAN_COPY.steps.summary}</div>
          <h2 className="line-clamp-3 text-16 font-semibold wrap-break-word text-ink-1">
            {summary.head} {summary.productName}
          </h2>
        </div>
      </div>
      <SummaryText summary={summary} />
    </>
  )
}

/** A placeholder as high as the usual text. */
const PlanWordsSkeleton = () => (
  <div aria-hidden className="flex h-35 flex-col gap-3">
    <Skeleton className="mb-2 h-11 rounded-10" />
    <Skeleton className="h-3 rounded-pill" />
    <Skeleton className="h-3 w-11/12 rounded-pill" />
    <Skeleton className="h-3 w-1/2 rounded-pill" />
  </div>
)
