import type { ProductAdRow } from '@plivan/contract/records/product-ads.ts'
import { useState } from 'react'
import { Icon } from '../../kit/look/icon.tsx'
import { CdnImg } from '../../kit/media/cdn-img.tsx'
import { cn } from '../../lib/cn.ts'

interface ProductPhotoProps {
  row: Pick<ProductAdRow, 'imageUrl'>
  className: string
}

export function ProductPhoto({ row: { imageUrl }, className }: ProductPhotoProps) {
  const [failedUrl, setFailedUrl] = useState<string>()
  return (
    <span
      className={cn(
        'flex shrink-0 items-center justify-center overflow-hidden bg-glass-2 text-ink-3',
        className,
      )}
    >
      {imageUrl && imageUrl !== failedUrl ? (
        <CdnImg
          src={imageUrl}
          alt=""
          drawn={56}
          className="size-full object-cover"
          onError={() => setFailedUrl(imageUrl)}
        />
      ) : (
        <Icon name="package" size={20} />
      )}
    </span>
  )
}
