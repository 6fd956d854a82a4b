import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useState } from 'react'
import { useProducts } from '../../brands/entry/use-products.ts'
import { Dialog } from '../../kit/layers/dialog.tsx'
import { ViewLayout, ViewHead } from '../../kit/layout/view-frame.tsx'
import { formatLength } from '../../lib/format-time.ts'
import { libraryItemProductId } from '../items/item-product.ts'
import { LibraryNameField } from '../rename/library-name-field.tsx'
import { ViewContent } from '../view/view-content.tsx'
import { VIEW_COPY as COPY } from '../view/view-copy.ts'
import type { ViewBodyProps } from '../view/view-props.ts'

type LibraryVideoViewProps = Partial<Omit<ViewBodyProps, 'item' | 'versions'>> &
  Pick<ViewBodyProps, 'onOpen' | 'onChanged' | 'onClose'> & {
    /** Null closes the view. */
    item: LibraryItem | null
    /** Keeps the view's state when the item's row is replaced by another one. */
    stableKey?: string | undefined
    /** Shown below the name, instead of the product and the length. */
    sub?: string | undefined
    /** Moves the focus once the view has closed. Without it, the focus returns to where it was. */
    onClosed?: (() => void) | undefined
  }

/** Shows one Library item in full, with its actions. */
export function LibraryVideoView(props: LibraryVideoViewProps) {
  // Keeps the last item visible while the view closes.
  const [shown, setShown] = useState(props)
  if (props.item && props !== shown) setShown(props)
  const { onClose, onClosed } = props
  const { item, stableKey, sub, inLibrary = true, items = [], walk, ...body } = shown
  return (
    <Dialog open={props.item !== null} onOpenChange={(open) => !open && onClose()}>
      {item && (
        <ViewLayout
          onCloseAutoFocus={(event) => {
            if (!onClosed) return
            event.preventDefault()
            onClosed()
          }}
        >
          <ItemHead item={item} inLibrary={inLibrary} walk={walk} sub={sub} />
          <ViewContent key={stableKey ?? item.id} {...body} {...{ item, inLibrary, items, walk }} />
        </ViewLayout>
      )}
    </Dialog>
  )
}

type ItemHeadProps = Pick<ViewBodyProps, 'item' | 'inLibrary' | 'walk'> &
  Pick<LibraryVideoViewProps, 'sub'>

/** The name, which becomes a field when pressed, and the product with the length. */
function ItemHead({ item, inLibrary, walk, sub }: ItemHeadProps) {
  const [renaming, setRenaming] = useState<string | null>(null)
  const product = useProductName(item)
  const length = item.durationMs && formatLength(item.durationMs / 1000)
  const around = walk && { walk }
  if (renaming === item.id) {
    return (
      <ViewHead
        title={
          <LibraryNameField
            item={item}
            // The response may arrive while the next item is being renamed.
            onDone={() => setRenaming((now) => (now === item.id ? null : now))}
            className="w-[600px] flex-row items-center gap-3 [&>:last-child]:shrink-0"
          />
        }
        {...around}
      />
    )
  }
  return (
    <ViewHead
      title={
        inLibrary ? (
          <button
            type="button"
            title={COPY.rename}
            onClick={() => setRenaming(item.id)}
            className="block max-w-full truncate rounded-6 -outline-offset-2 hover:text-ink-2"
          >
            {item.name}
          </button>
        ) : (
          item.name
        )
      }
      sub={sub ?? [product, length].filter(Boolean).join(' · ')}
      {...around}
    />
  )
}

function useProductName(item: LibraryItem) {
  const { find } = useProducts()
  const id = libraryItemProductId(item)
  return (id && find(id)?.name) || item.product.trim()
}
