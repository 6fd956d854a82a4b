import { CampaignsPage } from '../campaigns/pages/campaigns-page.tsx'
import { LibraryPickerDialog } from '../library/entry/library-picker-dialog.tsx'

/** Gives the campaigns the Library's picker, which they cannot import themselves. */
export const CampaignsWithPicker = () => (
  <CampaignsPage picker={(picker) => <LibraryPickerDialog {...picker} />} />
)
