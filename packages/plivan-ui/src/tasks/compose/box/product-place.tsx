import { useState } from 'react'
import type { CreativeProduct } from '../../../brands/entry/creative-product.ts'
import { lazyPart } from '../../../frame/lazy-part.tsx'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuTrigger,
} from '../../../kit/layers/menu.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { cn } from '../../../lib/cn.ts'
import { PRODUCT_PLACE } from './attach-files.ts'
import { TILE_PICTURE } from './attachment-tile.tsx'
import { COMPOSE_COPY } from './compose-copy.ts'

const COPY = COMPOSE_COPY.productPlace

// Loaded on demand: Home should not wait for a dialog that few people open there.
const ChooseProductDialog = lazyPart(
  async () => (await import('../../../brands/entry/choose-product-dialog.tsx')).ChooseProductDialog,
)

interface ProductPlaceProps {
  disabled: boolean
  onPhoto: () => void
  onProduct: (product: CreativeProduct) => void
}

/** Asks for the product of a new chat until there is one. */
export function ProductPlace({ disabled, onPhoto, onProduct }: ProductPlaceProps) {
  /** Undefined until the dialog first opens. */
  const [choosing, setChoosing] = useState<boolean>()
  return (
    <>
      <DropdownMenu>
        <DropdownMenuTrigger
          data-drop={PRODUCT_PLACE}
          disabled={disabled}
          title={COPY.hint}
          className={cn(
            'flex flex-col items-center justify-center gap-1.5 border border-dashed border-line-4 text-12 text-ink-3 transition-colors duration-micro',
            'hover:bg-glass-1 hover:text-ink-1 data-[state=open]:bg-glass-1',
            'group-data-[over=product]:border-transparent group-data-[over=product]:shadow-ring-select',
            TILE_PICTURE,
          )}
        >
          <Icon name="plus" />
          {COPY.label}
        </DropdownMenuTrigger>
        <DropdownMenuContent align="start" className="w-56">
          <DropdownMenuItem onSelect={() => setChoosing(true)}>
            <Icon name="package" size={16} />
            {COPY.product}
          </DropdownMenuItem>
          <DropdownMenuItem onSelect={onPhoto}>
            <Icon name="upload" size={16} />
            {COPY.photo}
          </DropdownMenuItem>
        </DropdownMenuContent>
      </DropdownMenu>
      {choosing !== undefined && (
        <ChooseProductDialog
          open={choosing}
          onClose={() => setChoosing(false)}
          onPick={onProduct}
        />
      )}
    </>
  )
}
