import type { Brand } from '@plivan/contract/records/brand.ts'
import { DeleteDialog } from '../../work/answers/delete-dialog.tsx'
import { BRANDS_COPY } from '../brands-copy.ts'
import { useBrandsStore } from '../entry/brands-store.ts'

interface BrandDeleteDialogProps {
  /** Null closes the dialog. */
  brand: Brand | null
  onClose: () => void
}

export const BrandDeleteDialog = ({ brand, onClose }: BrandDeleteDialogProps) => (
  <DeleteDialog
    thing={brand}
    copy={BRANDS_COPY.remove}
    source="brands_delete"
    remove={useBrandsStore.getState().remove}
    onClose={onClose}
  />
)
