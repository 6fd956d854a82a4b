import { useSpendApproval } from '../../../settings/entry/spend-approval.ts'
import { COMPOSE_COPY as COPY } from './compose-copy.ts'

/** Fills the space before the send button. If the text does not fit, it wraps to a hidden line. */
export function PricePromise() {
  const asks = useSpendApproval()
  return (
    <span className="flex h-4 flex-1 flex-wrap justify-end overflow-hidden pr-3 pl-2 text-12 whitespace-nowrap text-ink-3">
      <span className="h-full w-px" />
      {asks === false ? COPY.unasked : COPY.promise}
    </span>
  )
}
