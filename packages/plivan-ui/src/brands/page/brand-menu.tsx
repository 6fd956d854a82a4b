import type { Brand } from '@plivan/contract/records/brand.ts'
import { Button } from '../../kit/buttons/button.tsx'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuSeparator,
  DropdownMenuTrigger,
} from '../../kit/layers/menu.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { MediaButton } from '../../kit/media/media-button.tsx'
import { BRANDS_COPY } from '../brands-copy.ts'
import { isBrandRead } from '../entry/brands-store.ts'

const COPY = BRANDS_COPY.menu

const button = {
  type: 'button',
  size: 'icon-sm',
  'aria-label': BRANDS_COPY.more,
  title: BRANDS_COPY.more,
  children: <Icon name="more-vertical" />,
} as const

export interface BrandActions {
  onEdit: (brand: Brand) => void
  onReanalyze: (brand: Brand) => void
  onDelete: (brand: Brand) => void
}

interface BrandMenuProps extends BrandActions {
  brand: Brand
  /** "card" places the button over the picture. */
  placement?: 'card' | 'row'
  className?: string
}

export const BrandMenu = ({
  brand,
  placement = 'card',
  className,
  onEdit,
  onReanalyze,
  onDelete,
}: BrandMenuProps) => (
  <DropdownMenu>
    <DropdownMenuTrigger asChild>
      {placement === 'card' ? (
        <MediaButton {...button} className={className} />
      ) : (
        <Button variant="ghost" {...button} className={className} />
      )}
    </DropdownMenuTrigger>
    <DropdownMenuContent align="end">
      <DropdownMenuItem onSelect={() => onEdit(brand)}>
        <Icon name="edit" size={16} />
        {COPY.edit}
      </DropdownMenuItem>
      <DropdownMenuItem asChild>
        <a href={brand.link} target="_blank" rel="noreferrer">
          <Icon name="external" size={16} />
          {COPY.open}
        </a>
      </DropdownMenuItem>
      <DropdownMenuItem disabled={!isBrandRead(brand)} onSelect={() => onReanalyze(brand)}>
        <Icon name="refresh" size={16} />
        {COPY.again}
      </DropdownMenuItem>
      <DropdownMenuSeparator />
      <DropdownMenuItem variant="destructive" onSelect={() => onDelete(brand)}>
        <Icon name="trash" size={16} />
        {COPY.delete}
      </DropdownMenuItem>
    </DropdownMenuContent>
  </DropdownMenu>
)
