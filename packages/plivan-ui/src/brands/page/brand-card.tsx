import type { Brand } from '@plivan/contract/records/brand.ts'
import { useState } from 'react'
import { Button } from '../../kit/buttons/button.tsx'
import { Card } from '../../kit/layout/card.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { CdnImg } from '../../kit/media/cdn-img.tsx'
import { Skeleton } from '../../kit/progress/skeleton.tsx'
import { cn } from '../../lib/cn.ts'
import { BRANDS_COPY as COPY } from '../brands-copy.ts'
import { brandHost } from '../entry/brand-link.ts'
import { isBrandRead } from '../entry/brands-store.ts'
import { BrandLinkAnchor } from './brand-link-anchor.tsx'
import { BrandLogo } from './brand-logo.tsx'
import { type BrandActions, BrandMenu } from './brand-menu.tsx'
import { brandPicture, useFailedPictures } from './brand-picture.ts'
import { ReadChip } from './read-chip.tsx'

interface BrandCardProps extends BrandActions {
  brand: Brand
}

/** A brand as a small browser window with its home page. A click anywhere on it edits the brand. */
export const BrandCard = ({ brand, ...actions }: BrandCardProps) => (
  <li className="min-w-0">
    <Card selectable className="group relative overflow-hidden">
      <BrowserBar>
        <span className="truncate text-12 text-ink-3">{brandHost(brand.link)}</span>
      </BrowserBar>
      <PictureArea brand={brand} onReanalyze={actions.onReanalyze} />
      <div className="flex h-17 items-center gap-3 px-3.5">
        <BrandLogo brand={brand} />
        <div className="min-w-0">
          <button
            type="button"
            title={brand.name}
            onClick={() => actions.onEdit(brand)}
            className="block max-w-full truncate text-left text-14 font-semibold text-ink-1 after:absolute after:inset-0 after:rounded-14 focus-visible:shadow-none focus-visible:after:shadow-focus"
          >
            {brand.name}
          </button>
          <BrandLinkAnchor brand={brand} className="relative" />
        </div>
      </div>
      <BrandMenu
        brand={brand}
        {...actions}
        className="unseen absolute top-10 right-2 group-focus-within:seen group-hover:seen data-[state=open]:seen"
      />
    </Card>
  </li>
)

function PictureArea({ brand, onReanalyze }: Pick<BrandCardProps, 'brand' | 'onReanalyze'>) {
  const { failed, fail } = useFailedPictures(brand)
  const picture = brandPicture(brand, failed)
  const [loadedUrl, setLoadedUrl] = useState<string>()
  const isReading = !isBrandRead(brand)
  const isWaiting = picture ? picture.url !== loadedUrl : isReading
  const hasFailed = brand.analysisStatus === 'failed'

  return (
    <div className="relative aspect-video bg-glass-1">
      {isWaiting && <Skeleton className="absolute inset-0 rounded-none" />}
      {picture && (
        <CdnImg
          key={picture.url}
          src={picture.url}
          alt={picture.source === 'shot' ? COPY.shotAlt(brand.name) : COPY.heroAlt(brand.name)}
          drawn="fluid"
          onLoad={() => setLoadedUrl(picture.url)}
          onError={() => fail(picture.url)}
          className={cn(
            'absolute inset-0 size-full object-cover object-top transition-opacity duration-150',
            isWaiting && 'opacity-0',
          )}
        />
      )}
      {!picture && !isReading && (
        <div
          title={hasFailed ? undefined : (brand.analysisError ?? undefined)}
          className="absolute inset-0 flex flex-col items-center justify-center gap-2 text-13 text-ink-3"
        >
          <Icon name="globe" size={24} />
          {!hasFailed && COPY.status.nothing}
          {!hasFailed && brand.analysisError && (
            <span className="sr-only">{brand.analysisError}</span>
          )}
        </div>
      )}
      <ReadChip
        brand={brand}
        onPicture={picture !== undefined}
        className="absolute top-2.5 left-2.5"
      />
      {isReading && !picture && (
        <p className="absolute top-11 left-3 text-12 text-ink-2">{COPY.status.readingSub}</p>
      )}
      {hasFailed && (
        <Button
          type="button"
          size="sm"
          onClick={() => onReanalyze(brand)}
          className="absolute bottom-2.5 left-2.5 z-1 bg-bg-4"
        >
          <Icon name="refresh" />
          {COPY.status.tryAgain}
        </Button>
      )}
    </div>
  )
}

const BrowserBar = ({ children }: { children: React.ReactNode }) => (
  <div className="relative flex h-8 items-center justify-center px-14 shadow-hairline-b">
    <FrameDots />
    {children}
  </div>
)

const FrameDots = () => (
  <span aria-hidden className="absolute left-3 flex gap-1.5">
    {['close', 'fold', 'grow'].map((dot) => (
      <span key={dot} className="size-1.5 rounded-pill bg-glass-3" />
    ))}
  </span>
)

/** A placeholder as high as the card that replaces it. */
export const BrandCardSkeleton = () => (
  <li aria-hidden>
    <Card className="overflow-hidden">
      <BrowserBar>
        <Skeleton className="h-2 w-24 rounded-pill" />
      </BrowserBar>
      <Skeleton className="aspect-video rounded-none" />
      <div className="flex h-17 items-center gap-3 px-3.5">
        <Skeleton className="size-10" />
        <span className="flex flex-col gap-2">
          <Skeleton className="h-2.5 w-24 rounded-pill" />
          <Skeleton className="h-2 w-32 rounded-pill" />
        </span>
      </div>
    </Card>
  </li>
)
