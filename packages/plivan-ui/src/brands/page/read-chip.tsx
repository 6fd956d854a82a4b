import type { Brand } from '@plivan/contract/records/brand.ts'
import { Badge } from '../../kit/look/badge.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { GlassLabel } from '../../kit/player/glass-label.tsx'
import { Spinner } from '../../kit/progress/spinner.tsx'
import { cn } from '../../lib/cn.ts'
import { BRANDS_COPY } from '../brands-copy.ts'
import { isBrandRead } from '../entry/brands-store.ts'

const COPY = BRANDS_COPY.status

interface ReadChipProps {
  brand: Brand
  /** True if the chip lies over a picture from an earlier read. */
  onPicture?: boolean
  className?: string
}

/** Shows that a website is being read, or that reading it failed. */
export function ReadChip({ brand, onPicture = false, className }: ReadChipProps) {
  const hasFailed = brand.analysisStatus === 'failed'
  if (!hasFailed && isBrandRead(brand)) return null
  const why = hasFailed ? (brand.analysisError ?? COPY.unread) : undefined
  const words = (
    <>
      {hasFailed ? <Icon name="alert" /> : <Spinner size="sm" tone="current" />}
      {hasFailed ? COPY.failed : COPY.reading}
      {why && <span className="sr-only">. {why}</span>}
    </>
  )
  // Placed above the clickable area of the card, so that the chip's tooltip still appears.
  const place = cn('z-1', className)
  if (onPicture) {
    return (
      <GlassLabel size="md" title={why} className={cn(place, hasFailed && 'bg-red-solid')}>
        {words}
      </GlassLabel>
    )
  }
  return (
    <Badge
      tone={hasFailed ? 'red' : 'neutral'}
      title={why}
      className={cn('h-6 gap-1.5 rounded-6 px-2 text-12 [&_svg]:size-3.5', place)}
    >
      {words}
    </Badge>
  )
}
