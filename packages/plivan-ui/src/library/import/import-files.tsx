import { useState } from 'react'
import { ChooseProductDialog } from '../../brands/entry/choose-product-dialog.tsx'
import { ProductPicture } from '../../brands/entry/product-picture.tsx'
import { Button } from '../../kit/buttons/button.tsx'
import { UploadZone } from '../../kit/fields/upload-zone.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { IMPORT_ACCEPT } from './import-checks.ts'
import { IMPORT_COPY as COPY } from './import-copy.ts'
import { ImportLine } from './import-line.tsx'
import type { ImportProduct } from './import-rows.ts'
import { useLibraryImport } from './import-store.ts'

interface ImportFilesProps {
  /** The product of the files, unless they were added with another one. */
  product: ImportProduct | null
  onProduct: (product: ImportProduct) => void
  onFiles: (files: File[]) => void
}

export function ImportFiles({ product, onProduct, onFiles }: ImportFilesProps) {
  const rows = useLibraryImport((state) => state.rows)
  const [choosing, setChoosing] = useState(false)
  const choose = () => setChoosing(true)
  return (
    <>
      <div className="flex flex-col gap-3">
        {product ? (
          <ProductRow product={product} onChange={choose} />
        ) : (
          <button
            type="button"
            onClick={choose}
            className="flex h-12 items-center gap-3 rounded-10 bg-glass-1 px-1.5 text-left transition-colors duration-micro hover:bg-glass-2"
          >
            <span className="grid size-9 place-items-center text-ink-3">
              <Icon name="tag" size={16} />
            </span>
            <span className="text-14 font-medium text-ink-1">{COPY.chooseProduct}</span>
            <span className="min-w-0 flex-1 truncate text-12 text-ink-3">{COPY.noProduct}</span>
            <Icon name="chevron-right" size={16} className="mr-2 text-ink-3" />
          </button>
        )}
        <UploadZone
          multiple
          accept={IMPORT_ACCEPT}
          title={COPY.dropTitle}
          hint={COPY.dropHint}
          onFiles={onFiles}
          className="min-h-19"
        />
      </div>
      {rows.length > 0 && (
        <ul
          aria-label={COPY.list}
          className="-mr-3 -mb-2 max-h-84 [scrollbar-gutter:stable] overflow-y-auto pr-1"
        >
          {rows.map((row) => (
            <ImportLine key={row.id} row={row} />
          ))}
        </ul>
      )}
      <ChooseProductDialog
        open={choosing}
        onClose={() => setChoosing(false)}
        onPick={({ slug, name, imageUrl }) => onProduct({ slug, name, imageUrl })}
      />
    </>
  )
}

interface ProductRowProps {
  product: ImportProduct
  onChange: () => void
}

const ProductRow = ({ product, onChange }: ProductRowProps) => (
  <div className="flex h-12 items-center gap-3 rounded-10 bg-glass-1 pr-3.5 pl-1.5">
    <span className="size-9 shrink-0 overflow-hidden rounded-sm">
      <ProductPicture product={product} size="row" />
    </span>
    <span className="min-w-0 flex-1 truncate text-14 text-ink-3" title={product.name}>
      {COPY.forProduct} <span className="font-medium text-ink-1">{product.name}</span>
    </span>
    <Button variant="link" aria-label={COPY.changeProduct(product.name)} onClick={onChange}>
      {COPY.change}
    </Button>
  </div>
)
