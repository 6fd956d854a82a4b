import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { type Ref, use, useRef } from 'react'
import { ChooseProductDialog } from '../../brands/entry/choose-product-dialog.tsx'
import { currentSlug } from '../../brands/entry/moved-products.ts'
import { useProductsStore } from '../../brands/entry/products-store.ts'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuSeparator,
  DropdownMenuTrigger,
} from '../../kit/layers/menu.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { MediaButton } from '../../kit/media/media-button.tsx'
import { Spinner } from '../../kit/progress/spinner.tsx'
import { useStillWaits } from '../../kit/watch/still-waits.ts'
import { EDITING_COPY } from '../editing/editing-copy.ts'
import { openEditorOn } from '../editing/open-editor-on.ts'
import { libraryTextOffer } from '../editing/text-offer.ts'
import { useCampaignUpload } from '../entry/campaign-upload.ts'
import { useOpenTextEditor } from '../entry/open-text-editor.ts'
import { useLibraryDownload } from '../export/library-downloads.ts'
import { libraryIsAd } from '../items/item-kind.ts'
import { libraryItemProductId } from '../items/item-product.ts'
import { ListedRowsContext } from '../items/text-version.ts'
import { LIBRARY_COPY as COPY } from '../library-copy.ts'
import { useOpenLibraryEdit, useOpenRecreate } from '../reuse/open-reuse.ts'
import { REUSE_COPY } from '../reuse/reuse-copy.ts'
import { canRecreate } from '../reuse/reuse-tickets.ts'
import { useAddProduct } from './add-product.ts'
import { useCopyLink } from './copy-link.ts'
import { musicSwitchIcon, useMusicSwitch } from './music-switch.ts'

interface LibraryCardMenuProps {
  item: LibraryItem
  /** A ref to the button that opens the menu. */
  trigger: Ref<HTMLButtonElement>
  onChanged: (item: LibraryItem) => void
  onRename: () => void
}

export function LibraryCardMenu({ item, trigger, onChanged, onRename }: LibraryCardMenuProps) {
  const music = useMusicSwitch(item, onChanged)
  const { downloading, download } = useLibraryDownload(item)
  const { copied, copy } = useCopyLink(item, 'card_menu')
  const upload = useCampaignUpload(({ open }) => open)
  const openEdit = useOpenLibraryEdit()
  const openRecreate = useOpenRecreate()
  const openEditor = useOpenTextEditor()
  const stillWaits = useStillWaits()
  const listed = use(ListedRowsContext)
  const isRenaming = useRef(false)
  const product = useAddProduct(item, onChanged)
  const productId = libraryItemProductId(item)
  const isProductKnown = useProductsStore(
    ({ real, moved }) =>
      real.length === 0 || real.some(({ slug }) => slug === currentSlug(productId ?? '', moved)),
  )

  return (
    <>
      <DropdownMenu>
        <DropdownMenuTrigger ref={trigger} asChild>
          <MediaButton
            size="icon-sm"
            aria-label={COPY.card.more(item.name)}
            title={COPY.card.more(item.name)}
          >
            <Icon name="more-vertical" />
          </MediaButton>
        </DropdownMenuTrigger>
        <DropdownMenuContent
          align="end"
          className="min-w-45"
          onCloseAutoFocus={(event) => {
            // The closing menu would take the focus away from the name field.
            if (isRenaming.current) event.preventDefault()
            isRenaming.current = false
          }}
        >
          <DropdownMenuItem
            onSelect={() => {
              isRenaming.current = true
              onRename()
            }}
          >
            <Icon name="edit" />
            {COPY.card.rename}
          </DropdownMenuItem>
          {/* An item made by a chat keeps the product that it was made for, until that is deleted. */}
          {(!productId || !isProductKnown || item.ticketId === null) && (
            <DropdownMenuItem disabled={product.adding} onSelect={() => product.choose(true)}>
              <Icon name="tag" />
              {COPY.card.addProduct}
            </DropdownMenuItem>
          )}
          <DropdownMenuSeparator />
          {canRecreate(item) && (
            <DropdownMenuItem
              title={REUSE_COPY.recreate.actionTitle}
              onSelect={() => void openRecreate(item)}
            >
              <Icon name="refresh" />
              {REUSE_COPY.recreate.action}
            </DropdownMenuItem>
          )}
          <DropdownMenuItem onSelect={() => void openEdit(item)}>
            <Icon name="pen-line" />
            {REUSE_COPY.edit.action}
          </DropdownMenuItem>
          {libraryTextOffer(item) && (
            <DropdownMenuItem
              onSelect={() => void openEditorOn(openEditor, item, 'card_menu', stillWaits)}
            >
              <Icon name="scissors" />
              {EDITING_COPY.open}
            </DropdownMenuItem>
          )}
          {music && (
            <DropdownMenuItem
              title={music.title}
              disabled={music.busy || music.locked}
              onSelect={() => void music.toggle()}
            >
              {music.busy ? <Spinner /> : <Icon name={musicSwitchIcon(music.removed)} />}
              {music.label}
            </DropdownMenuItem>
          )}
          {libraryIsAd(item) && (
            <DropdownMenuItem
              onSelect={() => upload({ items: [item], surface: 'tile', listed: listed() })}
            >
              <Icon name="megaphone" />
              {COPY.upload}
            </DropdownMenuItem>
          )}
          <DropdownMenuSeparator />
          <DropdownMenuItem disabled={downloading} onSelect={download}>
            {downloading ? <Spinner /> : <Icon name="download" />}
            {COPY.download}
          </DropdownMenuItem>
          <DropdownMenuItem onSelect={() => void copy()}>
            <Icon name={copied ? 'check' : 'link'} className={copied ? 'text-green-text' : ''} />
            {COPY.copyLink}
          </DropdownMenuItem>
        </DropdownMenuContent>
      </DropdownMenu>
      {product.choosing && (
        <ChooseProductDialog open onClose={() => product.choose(false)} onPick={product.add} />
      )}
    </>
  )
}
