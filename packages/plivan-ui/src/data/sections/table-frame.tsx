import type { ReactNode } from 'react'
import { cn } from '../../lib/cn.ts'

/** Lets a wide table scroll sideways. On the board, it has no card of its own. */
export const TableFrame = ({ bare, children }: { bare: boolean; children: ReactNode }) => (
  <div
    className={cn(
      'min-w-0 overflow-auto print:max-h-none print:overflow-visible print:text-12',
      bare
        ? '-mx-(--card-pad) max-h-96 [&_tr>:first-child]:pl-(--card-pad)'
        : 'rounded-14 bg-bg-3 shadow-card',
    )}
  >
    {children}
  </div>
)
