import type { ProductChange } from '@plivan/contract/records/message.ts'
import { formatDateTime } from '../../lib/format-time.ts'
import { ThreadLine } from './thread-card.tsx'
import { THREAD_COPY } from './thread-copy.ts'

const COPY = THREAD_COPY.photoProducts

interface ProductChangeLineProps {
  change: ProductChange
  at: string
}

/** Says that the operator named another product for a photo or for the chat. */
export const ProductChangeLine = ({ change, at }: ProductChangeLineProps) => (
  <ThreadLine icon="tag" title={formatDateTime(at)}>
    <span className="min-w-0">
      {COPY.changed(change.key != null, change.number ?? null)}{' '}
      <b className="font-medium text-ink-1">{change.productName}</b>. {COPY.usesIt}
    </span>
  </ThreadLine>
)
