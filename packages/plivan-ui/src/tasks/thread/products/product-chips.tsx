import type { ChoosePhotoProduct } from '@plivan/contract/records/ticket-actions.ts'
import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import type { CreativeProduct } from '../../../brands/entry/creative-product.ts'
import { useProducts } from '../../../brands/entry/use-products.ts'
import { Chip } from '../../../kit/fields/chip.tsx'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuLabel,
  DropdownMenuSub,
  DropdownMenuSubContent,
  DropdownMenuSubTrigger,
  DropdownMenuTrigger,
} from '../../../kit/layers/menu.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { ProductThumb } from '../../parts/product-thumb.tsx'
import { chatProducts, type ProductRow } from './photo-products.ts'
import { ProductChoices } from './product-choices.tsx'
import { PHOTO_PRODUCTS_COPY as COPY } from './products-copy.ts'

interface ChatProductChipsProps {
  snapshot: TicketSnapshot
  /** Whether the products cannot be changed now, because a change or an approval is being sent. */
  changing: boolean
  onChange: (chosen: ChoosePhotoProduct) => void
}

/** Shows which product the chat is about, and which ones its photos show. Both can be changed. */
export function ChatProductChips({ snapshot, changing, onChange }: ChatProductChipsProps) {
  const { find } = useProducts()
  const known = chatProducts(snapshot)
  if (!known) return null
  const { current, number, rows, others } = known
  const choose = (key: string | null) => (product: CreativeProduct) =>
    onChange({ key, product: product.slug, productName: product.name })
  const settled = others.filter(({ entry }) => entry).length
  const busy = { disabled: changing, 'aria-busy': changing }
  return (
    <div className="mt-2 flex flex-wrap justify-end gap-2">
      <DropdownMenu>
        <DropdownMenuTrigger asChild>
          <Chip
            size="sm"
            aria-label={COPY.change(number, current.productName)}
            icon={<ProductThumb url={find(current.product)?.imageUrl} />}
            {...busy}
          >
            {COPY.chip(number, current.productName)} <Icon name="chevron-down" size={12} />
          </Chip>
        </DropdownMenuTrigger>
        <DropdownMenuContent align="end" className="w-64">
          <DropdownMenuLabel>{COPY.title(number)}</DropdownMenuLabel>
          <ProductChoices current={current.product} onPick={choose(current.key)} />
        </DropdownMenuContent>
      </DropdownMenu>
      {others.length > 0 && (
        <DropdownMenu>
          <DropdownMenuTrigger asChild>
            <Chip size="sm" {...busy}>
              {settled > 0 ? COPY.settled(settled) : COPY.open(others.length)}{' '}
              <Icon name="chevron-down" size={12} />
            </Chip>
          </DropdownMenuTrigger>
          <DropdownMenuContent align="end" className="w-64">
            <DropdownMenuLabel>{COPY.photos}</DropdownMenuLabel>
            {rows.map((row) => (
              <PhotoRow key={row.key} row={row} onPick={choose(row.key)} />
            ))}
          </DropdownMenuContent>
        </DropdownMenu>
      )}
    </div>
  )
}

interface PhotoRowProps {
  row: ProductRow
  onPick: (product: CreativeProduct) => void
}

const PhotoRow = ({ row: { key, number, url, entry }, onPick }: PhotoRowProps) => (
  <DropdownMenuSub>
    <DropdownMenuSubTrigger>
      <ProductThumb url={url} />
      <span className="truncate">
        {key === null && entry
          ? COPY.chat(entry.productName)
          : COPY.photo(number, entry?.productName ?? null)}
      </span>
    </DropdownMenuSubTrigger>
    <DropdownMenuSubContent className="w-64">
      <ProductChoices current={entry?.product ?? null} onPick={onPick} />
    </DropdownMenuSubContent>
  </DropdownMenuSub>
)
