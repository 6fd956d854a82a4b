import { Link } from 'react-router'
import { useProductsStore } from '../../../brands/entry/products-store.ts'
import { Icon } from '../../../kit/look/icon.tsx'
import { CdnImg } from '../../../kit/media/cdn-img.tsx'
import { PosterStack } from '../../ad-picture.tsx'
import { CAMPAIGNS_COPY as COPY } from '../../campaigns-copy.ts'
import type { CampaignRow, GroupRow } from '../../rows/campaign-rows.ts'
import { dayWords, objectiveWords } from '../../rows/words.ts'

export function GroupName({ row }: { row: GroupRow }) {
  const { group, name, route, campaigns, totals } = row
  const product = useProductsStore(({ real }) => real.find(({ slug }) => slug === group.productId))
  const sells = product && product.name !== name ? product.name : ''
  return (
    <span className="flex min-w-0 items-center gap-3">
      <GroupArt picture={product?.imageUrl} />
      <span className="min-w-0">
        <Link to={route} className="block truncate text-15 font-semibold text-ink-1">
          {name}
        </Link>
        <span className="block truncate text-12 text-ink-3">
          {COPY.groups.details(sells, campaigns.length, totals.ads)}
        </span>
      </span>
    </span>
  )
}

/** The picture of a group's product, or an icon for a group without one. */
const GroupArt = ({ picture }: { picture: string | null | undefined }) =>
  picture ? (
    <CdnImg src={picture} alt="" drawn={40} className="size-10 shrink-0 rounded-sm object-cover" />
  ) : (
    <span className="flex size-10 shrink-0 items-center justify-center rounded-sm bg-glass-2 text-ink-3">
      <Icon name="megaphone" size={18} />
    </span>
  )

export const CampaignName = ({
  row: { campaign, name, pictures, route },
}: {
  row: CampaignRow
}) => (
  <span className="flex min-w-0 items-center gap-3">
    <PosterStack ads={pictures} />
    <Link to={route} className="truncate font-medium text-ink-1">
      {name}
    </Link>
    <span className="shrink-[9999] truncate text-12 text-ink-3 @max-[1040px]:hidden">
      {objectiveWords(campaign.objective)}, {COPY.since(dayWords(campaign.createdAt))}
    </span>
  </span>
)
