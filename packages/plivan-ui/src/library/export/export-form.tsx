import {
  LIBRARY_EXPORT_SORTINGS,
  type LibraryExportSorting,
} from '@plivan/contract/records/library-actions.ts'
import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { type FormEvent, useEffect, useId, useState } from 'react'
import { useProducts } from '../../brands/entry/use-products.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { getTransport } from '../../core/transport/transport.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { Field } from '../../kit/fields/field.tsx'
import { Input } from '../../kit/fields/input.tsx'
import { Segmented } from '../../kit/fields/segmented.tsx'
import { DialogFooter } from '../../kit/layers/dialog.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { showFailure } from '../../work/answers/show-result.ts'
import type { ExportChoice } from './download-state.ts'
import { EXPORT_COPY } from './export-copy.ts'
import { ExportPreview } from './export-preview.tsx'
import type { ExportCatalogue } from './names/export-product.ts'

const COPY = EXPORT_COPY.window
const FOLDER_NAME_MAX = 120

const SORTINGS = LIBRARY_EXPORT_SORTINGS.map((value) => ({ value, label: COPY.sortings[value] }))

interface ExportFormProps {
  items: readonly LibraryItem[]
  onStart: (choice: ExportChoice, products: ExportCatalogue) => void
  onCancel: () => void
}

/** Asks for the new folder's name and location and how to sort the files, and previews the result. */
export function ExportForm({ items, onStart, onCancel }: ExportFormProps) {
  const fieldId = useId()
  const shop = useShopName()
  const { products } = useProducts()
  const [typed, setTyped] = useState<string | null>(null)
  const folder = typed ?? COPY.usualName(shop)
  const [folders, setFolders] = useState<LibraryExportSorting>('product')
  const { place, choose, choosing } = usePlace()
  const name = folder.trim()

  function start(event: FormEvent) {
    event.preventDefault()
    if (name) onStart({ folder: name, folders, place }, products)
  }

  return (
    <form onSubmit={start} className="flex flex-col gap-5">
      <Field label={COPY.name} htmlFor={fieldId}>
        <Input
          id={fieldId}
          maxLength={FOLDER_NAME_MAX}
          value={folder}
          onChange={({ target }) => setTyped(target.value)}
        />
      </Field>
      <Field label={COPY.sorting}>
        <Segmented
          aria-label={COPY.sorting}
          options={SORTINGS}
          value={folders}
          onValueChange={(value) =>
            setFolders(LIBRARY_EXPORT_SORTINGS.find((known) => known === value) ?? folders)
          }
        />
      </Field>
      <Field label={COPY.place}>
        <div className="flex items-center gap-2 text-14 text-ink-1">
          <Icon name="folder" size={16} className="text-ink-3" />
          <span className="min-w-0 flex-1 truncate" title={place ?? undefined}>
            {place ?? COPY.usualPlace}
          </span>
          <Button size="sm" type="button" disabled={choosing} onClick={choose}>
            {COPY.choose}
          </Button>
        </div>
      </Field>
      <ExportPreview root={name} items={items} folders={folders} products={products} />
      <DialogFooter>
        <Button type="button" variant="ghost" onClick={onCancel}>
          {COPY.cancel}
        </Button>
        <Button type="submit" variant="primary" disabled={!name}>
          {COPY.start}
        </Button>
      </DialogFooter>
    </form>
  )
}

function useShopName() {
  const { brand, brandLoaded, loadBrand } = usePlivan()
  useEffect(() => {
    if (!brandLoaded) void loadBrand()
  }, [brandLoaded, loadBrand])
  return brand?.name?.trim() ?? ''
}

/** The parent of the new folder, which the operator can choose. */
function usePlace() {
  const [place, setPlace] = useState<string | null>(null)
  const [choosing, setChoosing] = useState(false)

  async function choose() {
    setChoosing(true)
    try {
      const chosen = await getTransport().folders.choose()
      if (chosen) setPlace(chosen)
    } catch (error) {
      showFailure(error, 'library_export_choose')
    }
    setChoosing(false)
  }

  return { place, choosing, choose: () => void choose() }
}
