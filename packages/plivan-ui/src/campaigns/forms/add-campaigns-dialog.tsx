import { useState } from 'react'
import { Button } from '../../kit/buttons/button.tsx'
import { DialogClose, DialogFooter } from '../../kit/layers/dialog.tsx'
import { useLastShown } from '../../kit/layers/last-shown.ts'
import { TitledDialog } from '../../kit/layers/titled-dialog.tsx'
import { EmptyState } from '../../kit/layout/empty-state.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { useMountedRef } from '../../kit/watch/mounted-ref.ts'
import { showResult } from '../../work/answers/show-result.ts'
import { campaigns } from '../entry/campaigns.ts'
import { ALL_CAMPAIGNS_GROUP, type CampaignsData, type GroupView } from '../state/campaigns-data.ts'
import { CampaignPicker } from './campaign-picker.tsx'
import { FORMS_COPY } from './forms-copy.ts'

const COPY = FORMS_COPY.group

interface AddCampaignsDialogProps {
  /** The group to add campaigns to; null closes the dialog. */
  group: GroupView | null
  data: CampaignsData
  onClose: () => void
}

/** Adds campaigns without a group to the given group. */
export function AddCampaignsDialog({ group, data, onClose }: AddCampaignsDialogProps) {
  const shown = useLastShown(group)
  return (
    <TitledDialog
      open={group !== null}
      size="sm"
      showClose={false}
      title={COPY.addTitle}
      sub={shown && COPY.addSub(shown.name)}
      onClose={onClose}
    >
      {shown && <LooseCampaigns key={shown.id} group={shown} data={data} onAdded={onClose} />}
    </TitledDialog>
  )
}

type LooseCampaignsProps = { group: GroupView; data: CampaignsData; onAdded: () => void }

function LooseCampaigns({ group, data, onAdded }: LooseCampaignsProps) {
  const [ticked, setTicked] = useState<readonly string[]>([])
  const [adding, setAdding] = useState(false)
  const isShown = useMountedRef()
  const loose = data.campaigns.filter(({ groupId }) => groupId === ALL_CAMPAIGNS_GROUP)
  // Another member may have moved a ticked campaign into a group since.
  const picked = loose.flatMap(({ id }) => (ticked.includes(id) ? [id] : []))

  async function add() {
    setAdding(true)
    const result = await campaigns().addCampaignsToGroup(group.id, picked)
    setAdding(false)
    showResult(result, 'campaign_group_add')
    if (result.ok && isShown.current) onAdded()
  }

  return (
    <>
      {loose.length === 0 ? (
        <EmptyState size="compact" icon={<Icon name="megaphone" />} title={COPY.addNone} />
      ) : (
        <CampaignPicker campaigns={loose} picked={picked} onChange={setTicked} disabled={adding} />
      )}
      <DialogFooter>
        <DialogClose asChild>
          <Button variant="ghost">{FORMS_COPY.cancel}</Button>
        </DialogClose>
        <Button
          variant="primary"
          disabled={picked.length === 0 || adding}
          aria-busy={adding}
          onClick={() => void add()}
        >
          {picked.length > 0 ? COPY.add(picked.length) : COPY.addSome}
        </Button>
      </DialogFooter>
    </>
  )
}
