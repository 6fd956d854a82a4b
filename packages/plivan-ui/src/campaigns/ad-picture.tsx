import { Icon } from '../kit/look/icon.tsx'
import { CdnImg } from '../kit/media/cdn-img.tsx'
import { cn } from '../lib/cn.ts'
import type { AdView } from './state/campaigns-data.ts'

const SIZES = {
  stack: { width: 22, look: 'h-8 w-5.5 rounded-4' },
  row: { width: 28, look: 'h-10 w-7 rounded-6' },
  review: { width: 38, look: 'h-16 w-9.5 rounded-6' },
}

type AdPictureProps = {
  ad: Pick<AdView, 'picture' | 'kind'>
  size?: keyof typeof SIZES
  className?: string
}

/**
 * Operators recognise their ads by the picture. The alt text is empty because the ad's name is
 * shown next to it.
 */
export function AdPicture({ ad: { picture, kind }, size = 'row', className }: AdPictureProps) {
  const { width, look } = SIZES[size]
  return picture ? (
    <CdnImg
      src={picture}
      alt=""
      drawn={width}
      className={cn('shrink-0 bg-glass-2 object-cover', look, className)}
    />
  ) : (
    <span
      className={cn(
        'flex shrink-0 items-center justify-center bg-glass-2 text-ink-4',
        look,
        className,
      )}
    >
      <Icon name={kind} size={14} />
    </span>
  )
}

/** Stacks the ads' pictures with the best ad on top. */
export const PosterStack = ({ ads }: { ads: readonly AdView[] }) => (
  <span className="flex w-10 shrink-0">
    {ads.map((ad, place) => (
      <AdPicture
        key={ad.id}
        ad={ad}
        size="stack"
        className={cn('relative ring-1 ring-bg-3', STACKED[place])}
      />
    ))}
  </span>
)

const STACKED = ['z-2', 'z-1 -ml-3.5', '-ml-3.5']
