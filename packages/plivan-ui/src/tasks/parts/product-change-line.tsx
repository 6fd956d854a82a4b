import type { ProductChange } from '@plivan/contract/records/message.ts'
import { useProducts } from '../../brands/entry/use-products.ts'
import { clockTime, formatDateTime } from '../../lib/format-time.ts'
import { ProductThumb } from './product-thumb.tsx'
import { ThreadLine } from './thread-card.tsx'
import { THREAD_COPY } from './thread-copy.ts'

const COPY = THREAD_COPY.photoProducts

interface ProductChangeLineProps {
  change: ProductChange
  at: string
}

/** Shows that the operator assigned another product to a photo or to the chat. */
export function ProductChangeLine({ change, at }: ProductChangeLineProps) {
  const { find } = useProducts()
  const time = formatDateTime(at)
  return (
    <ThreadLine icon="tag">
      <span className="flex min-w-0 flex-wrap items-center gap-x-1.5">
        {COPY.changed(change.key != null, change.number ?? null)}
        <span className="inline-flex min-w-0 items-center gap-1.5 font-medium text-ink-1">
          <ProductThumb url={find(change.product)?.imageUrl} />
          <span className="truncate">{change.productName}</span>
        </span>
        {COPY.usesIt}
        {time && (
          <time dateTime={at} title={time} className="text-12 text-ink-4">
            {clockTime(at)}
          </time>
        )}
      </span>
    </ThreadLine>
  )
}
