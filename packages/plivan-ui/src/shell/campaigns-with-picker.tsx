import { CampaignsPage } from '../campaigns/pages/campaigns-page.tsx'
import { LibraryPickerDialog } from '../library/entry/library-picker-dialog.tsx'

/** An ad set takes creatives of the Library, which the campaigns cannot import. */
export const CampaignsWithPicker = () => (
  <CampaignsPage picker={(picker) => <LibraryPickerDialog {...picker} />} />
)
