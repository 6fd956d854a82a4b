import { CampaignsPage } from '../campaigns/pages/campaigns-page.tsx'
import { LibraryPickerDialog } from '../library/entry/library-picker-dialog.tsx'

/** Passes the Library's picker to the campaigns, which cannot import it themselves. */
export const CampaignsWithPicker = () => (
  <CampaignsPage picker={(picker) => <LibraryPickerDialog {...picker} />} />
)
