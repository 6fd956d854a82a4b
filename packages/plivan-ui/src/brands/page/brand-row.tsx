import type { Brand } from '@plivan/contract/records/brand.ts'
import { Icon } from '../../kit/look/icon.tsx'
import { CdnImg } from '../../kit/media/cdn-img.tsx'
import { ListRow } from '../../kit/tables/row.tsx'
import { brandHost } from '../entry/brand-link.ts'
import { BrandLinkAnchor } from './brand-link-anchor.tsx'
import { BrandLogo } from './brand-logo.tsx'
import { type BrandActions, BrandMenu } from './brand-menu.tsx'
import { brandPicture, useFailedPictures } from './brand-picture.ts'
import { ReadChip } from './read-chip.tsx'

interface BrandRowProps extends BrandActions {
  brand: Brand
}

export const BrandRow = ({ brand, ...actions }: BrandRowProps) => (
  <ListRow
    leading={<BrandLogo brand={brand} size={36} />}
    title={brand.name}
    sub={brandHost(brand.link)}
    className="min-h-14 py-1.5"
    onSelect={() => actions.onEdit(brand)}
    right={
      <>
        {/* As wide as the longest chip, so that the pictures of all rows line up. */}
        <span className="flex w-48 justify-end">
          <ReadChip brand={brand} />
        </span>
        <BrandLinkAnchor brand={brand} className="w-44 @max-[1100px]/page:hidden" />
        <BrandMenu brand={brand} placement="row" {...actions} />
      </>
    }
  >
    <Thumbnail brand={brand} />
  </ListRow>
)

function Thumbnail({ brand }: { brand: Brand }) {
  const { failed, fail } = useFailedPictures(brand)
  const picture = brandPicture(brand, failed)
  return (
    <span className="flex h-9 w-16 shrink-0 items-center justify-center overflow-hidden rounded-6 bg-glass-2 text-ink-3 @max-[800px]/page:hidden">
      {picture ? (
        <CdnImg
          src={picture.url}
          alt=""
          drawn={64}
          className="size-full object-cover object-top"
          onError={() => fail(picture.url)}
        />
      ) : (
        <Icon name="globe" size={16} />
      )}
    </span>
  )
}
