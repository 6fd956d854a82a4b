import { useRef, useState } from 'react'
import type { CreativeProduct } from '../../../brands/entry/creative-product.ts'
import { lazyPart } from '../../../frame/lazy-part.tsx'
import { NEW_TASK_COPY } from '../../../kit/copy/new-task-copy.ts'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuTrigger,
} from '../../../kit/layers/menu.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { PRODUCT_PLACE, attachFiles } from '../box/attach-files.ts'
import { COMPOSE_COPY } from '../box/compose-copy.ts'
import { FileInput } from '../file-input.tsx'

const COPY = COMPOSE_COPY.productPlace

// Loaded on demand: Home should not wait for a dialog that few people open there.
const ChooseProductDialog = lazyPart(
  async () => (await import('../../../brands/entry/choose-product-dialog.tsx')).ChooseProductDialog,
)

interface AddMenuProps {
  disabled: boolean
  /** The slugs of products that the message already has. */
  attached: readonly string[]
  onProduct: (product: CreativeProduct) => void
}

/** Adds the product, its photo or other files. */
export function AddMenu({ disabled, attached, onProduct }: AddMenuProps) {
  const photo = useRef<HTMLInputElement>(null)
  const files = useRef<HTMLInputElement>(null)
  /** Undefined until the dialog first opens. */
  const [choosing, setChoosing] = useState<boolean>()
  return (
    <>
      <DropdownMenu>
        <DropdownMenuTrigger
          aria-label={NEW_TASK_COPY.addAttachment}
          title={NEW_TASK_COPY.addAttachment}
          disabled={disabled}
          className="flex size-16 shrink-0 items-center justify-center rounded-md bg-glass-2 text-ink-2 transition-colors duration-micro hover:bg-glass-3 hover:text-ink-1 disabled:opacity-40 data-[state=open]:bg-glass-3"
        >
          <Icon name="plus" size={20} />
        </DropdownMenuTrigger>
        <DropdownMenuContent align="start" className="w-56">
          <DropdownMenuItem onSelect={() => setChoosing(true)}>
            <Icon name="package" size={16} />
            {COPY.product}
          </DropdownMenuItem>
          <DropdownMenuItem onSelect={() => photo.current?.click()}>
            <Icon name="image" size={16} />
            {COPY.photo}
          </DropdownMenuItem>
          <DropdownMenuItem onSelect={() => files.current?.click()}>
            <Icon name="upload" size={16} />
            {NEW_TASK_COPY.attachFile}
          </DropdownMenuItem>
        </DropdownMenuContent>
      </DropdownMenu>
      <FileInput ref={photo} onFiles={(chosen) => attachFiles(chosen, PRODUCT_PLACE)} />
      <FileInput ref={files} onFiles={(chosen) => attachFiles(chosen)} />
      {choosing !== undefined && (
        <ChooseProductDialog
          open={choosing}
          attached={attached}
          onClose={() => setChoosing(false)}
          onPick={onProduct}
        />
      )}
    </>
  )
}
