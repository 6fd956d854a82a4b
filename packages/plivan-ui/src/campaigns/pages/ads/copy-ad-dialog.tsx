import { type FormEvent, useState } from 'react'
import { useNavigate } from 'react-router'
import { Button } from '../../../kit/buttons/button.tsx'
import { LoadingButton } from '../../../kit/buttons/loading-button.tsx'
import { Combobox } from '../../../kit/fields/combobox.tsx'
import { Field } from '../../../kit/fields/field.tsx'
import { DialogClose, DialogFooter } from '../../../kit/layers/dialog.tsx'
import { useLastShown } from '../../../kit/layers/last-shown.ts'
import { TitledDialog } from '../../../kit/layers/titled-dialog.tsx'
import { useMountedRef } from '../../../kit/watch/mounted-ref.ts'
import { showResult } from '../../../work/answers/show-result.ts'
import { campaigns } from '../../entry/campaigns.ts'
import { OPERATIONS_COPY } from '../../operations/operations-copy.ts'
import type { AdView, CampaignsData } from '../../state/campaigns-data.ts'
import { ARRANGE_COPY } from '../arrange-copy.ts'

const COPY = ARRANGE_COPY.copy

interface CopyAdDialogProps {
  /** The ad to copy; null closes the dialog. */
  ad: AdView | null
  data: CampaignsData
  onClose: () => void
}

export function CopyAdDialog({ ad, data, onClose }: CopyAdDialogProps) {
  const shown = useLastShown(ad)
  return (
    <TitledDialog
      open={ad !== null}
      size="sm"
      title={COPY.title}
      sub={shown && COPY.sub(shown.name)}
      onClose={onClose}
    >
      {shown && <CopyForm key={shown.id} ad={shown} data={data} onClose={onClose} />}
    </TitledDialog>
  )
}

type CopyFormProps = { ad: AdView; data: CampaignsData; onClose: () => void }

function CopyForm({ ad, data, onClose }: CopyFormProps) {
  const navigate = useNavigate()
  const isShown = useMountedRef()
  const [chosen, setChosen] = useState<string>()
  const [search, setSearch] = useState('')
  const [copying, setCopying] = useState(false)
  const others = adSetsBeside(ad, data)
  const wanted = search.trim().toLowerCase()

  async function copy(event: FormEvent) {
    event.preventDefault()
    if (!chosen) return
    const again = () => campaigns().copyAd(ad.id, chosen)
    setCopying(true)
    const result = await again()
    setCopying(false)
    const adSet = others.find(({ id }) => id === chosen)?.title ?? ''
    showResult(result, 'ad_copy', { what: OPERATIONS_COPY.copied.what(ad.name, adSet), again })
    // The dialog may have been closed or opened for another ad since.
    if (!isShown.current) return
    if (result.ok || result.why === 'held') onClose()
    if (result.ok && result.route) void navigate(result.route)
  }

  return (
    <form onSubmit={(event) => void copy(event)} className="flex flex-col gap-5">
      <Field label={COPY.into}>
        <Combobox
          aria-label={COPY.into}
          options={others.filter(({ title, meta }) =>
            `${title} ${meta}`.toLowerCase().includes(wanted),
          )}
          value={chosen ?? null}
          onValueChange={setChosen}
          search={{ value: search, onValueChange: setSearch, placeholder: COPY.search }}
          placeholder={COPY.choose}
          empty={others.length > 0 ? COPY.noMatch : COPY.none}
        />
      </Field>
      <DialogFooter>
        <DialogClose asChild>
          <Button type="button" variant="ghost">
            {ARRANGE_COPY.cancel}
          </Button>
        </DialogClose>
        <Button type="submit" variant="primary" disabled={!chosen || copying} aria-busy={copying}>
          <LoadingButton isLoading={copying} loadingText={COPY.copying}>
            {COPY.confirm}
          </LoadingButton>
        </Button>
      </DialogFooter>
    </form>
  )
}

/** Lists all ad sets except the ad's own, starting with those of the same campaign. */
function adSetsBeside(ad: AdView, { adSets, ...data }: CampaignsData) {
  const nameOf = new Map(data.campaigns.map(({ id, name }) => [id, name]))
  const isBeside = (campaignId: string) => Number(campaignId === ad.campaignId)
  return adSets
    .filter(({ id }) => id !== ad.adsetId)
    .toSorted((a, b) => isBeside(b.campaignId) - isBeside(a.campaignId))
    .map(({ id, name, campaignId }) => ({
      id,
      title: name,
      meta: nameOf.get(campaignId) ?? '',
    }))
}
