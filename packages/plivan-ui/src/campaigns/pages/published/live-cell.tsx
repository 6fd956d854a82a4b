import { Switch } from '../../../kit/fields/switch.tsx'
import { Spinner } from '../../../kit/progress/spinner.tsx'
import { Td } from '../../../kit/tables/table.tsx'
import { cn } from '../../../lib/cn.ts'
import type { PublishedRow } from '../../publish/published/published-rows.ts'
import { ARRANGE_COPY } from '../arrange-copy.ts'

const COPY = ARRANGE_COPY.published

interface LiveCellProps {
  row: PublishedRow
  on: boolean
  isSending: boolean
  onFlip: (on: boolean) => void
}

/**
 * The switch of a new ad. It follows every click, even while Meta is still answering an earlier
 * one.
 */
export function LiveCell({ row, on, isSending, onFlip }: LiveCellProps) {
  const name = row.ad?.name ?? row.entry.name
  const isThere = row.adId !== null
  if (row.entry.status === 'done' && !isThere) return <Td tone="muted">{COPY.notListed}</Td>
  return (
    <Td className="w-32.5">
      <span className="flex items-center gap-2.5">
        <Switch
          size="sm"
          aria-label={COPY.label(name)}
          title={isThere ? COPY.flip(name, on) : undefined}
          checked={on}
          disabled={!isThere}
          aria-busy={isSending}
          onCheckedChange={onFlip}
        />
        <span aria-hidden className={cn('text-13', on ? 'text-blue-text' : 'text-ink-3')}>
          {on ? COPY.on : COPY.off}
        </span>
        {isSending && <Spinner size="sm" />}
      </span>
    </Td>
  )
}
