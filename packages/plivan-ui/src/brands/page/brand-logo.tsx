import type { Brand } from '@plivan/contract/records/brand.ts'
import { useState } from 'react'
import { cn } from '../../lib/cn.ts'
import { BRANDS_COPY } from '../brands-copy.ts'
import { brandInitial } from '../entry/brand-link.ts'

const SIZES = {
  36: 'size-9 rounded-sm text-14',
  40: 'size-10 rounded-sm text-15',
  56: 'size-14 rounded-10 text-20',
}

interface BrandLogoProps {
  brand: Pick<Brand, 'name' | 'logoUrl'>
  size?: keyof typeof SIZES
}

/** The brand's logo, or the first letter of its name. */
export function BrandLogo({ brand: { name, logoUrl }, size = 40 }: BrandLogoProps) {
  const [failedUrl, setFailedUrl] = useState<string>()
  return (
    <span
      className={cn(
        'flex shrink-0 items-center justify-center overflow-hidden bg-glass-2 font-semibold text-ink-2 shadow-edge',
        SIZES[size],
      )}
    >
      {logoUrl && logoUrl !== failedUrl ? (
        <img
          src={logoUrl}
          alt={BRANDS_COPY.logoAlt(name)}
          loading="lazy"
          className="size-full object-contain"
          onError={() => setFailedUrl(logoUrl)}
        />
      ) : (
        <span aria-hidden>{brandInitial(name)}</span>
      )}
    </span>
  )
}
