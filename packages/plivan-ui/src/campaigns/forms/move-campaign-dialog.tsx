import { useState } from 'react'
import { useNavigate } from 'react-router'
import { useProducts } from '../../brands/entry/use-products.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { RadioCard, RadioCardGroup } from '../../kit/fields/radio-card.tsx'
import { DialogClose, DialogFooter } from '../../kit/layers/dialog.tsx'
import { useLastShown } from '../../kit/layers/last-shown.ts'
import { TitledDialog } from '../../kit/layers/titled-dialog.tsx'
import { EmptyState } from '../../kit/layout/empty-state.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { useMountedRef } from '../../kit/watch/mounted-ref.ts'
import { showResult } from '../../work/answers/show-result.ts'
import { campaigns } from '../entry/campaigns.ts'
import {
  ALL_CAMPAIGNS_GROUP,
  type CampaignsData,
  type CampaignView,
} from '../state/campaigns-data.ts'
import { FORMS_COPY } from './forms-copy.ts'

const COPY = FORMS_COPY.group

interface MoveCampaignDialogProps {
  /** Null closes the dialog. */
  campaign: CampaignView | null
  data: CampaignsData
  onClose: () => void
}

export function MoveCampaignDialog({ campaign, data, onClose }: MoveCampaignDialogProps) {
  const shown = useLastShown(campaign)
  return (
    <TitledDialog
      open={campaign !== null}
      size="sm"
      showClose={false}
      title={COPY.moveTitle}
      sub={shown && COPY.moveSub(shown.name)}
      onClose={onClose}
    >
      {shown && <OtherGroups key={shown.id} campaign={shown} data={data} onMoved={onClose} />}
    </TitledDialog>
  )
}

type OtherGroupsProps = { campaign: CampaignView; data: CampaignsData; onMoved: () => void }

function OtherGroups({ campaign, data, onMoved }: OtherGroupsProps) {
  const navigate = useNavigate()
  const { find } = useProducts()
  const [chosen, setChosen] = useState<string>()
  const [moving, setMoving] = useState(false)
  const isShown = useMountedRef()
  const groups = data.groups.filter(({ id, archived }) => !archived && id !== campaign.groupId)
  const target = groups.find(({ id }) => id === chosen) ?? groups[0]

  async function move() {
    if (!target) return
    setMoving(true)
    const result = await campaigns().moveCampaign(campaign.id, target.id)
    setMoving(false)
    showResult(result, 'campaign_move')
    if (!result.ok || !isShown.current) return
    onMoved()
    if (result.route) void navigate(result.route)
  }

  return (
    <>
      {target ? (
        <RadioCardGroup
          aria-label={COPY.moveGroups}
          value={target.id}
          onValueChange={setChosen}
          className="-m-1 max-h-75 gap-2 overflow-y-auto p-1"
        >
          {groups.map(({ id, name, productId }) => (
            <RadioCard
              key={id}
              value={id}
              title={id === ALL_CAMPAIGNS_GROUP ? COPY.moveOut : name}
              description={find(productId)?.name}
            />
          ))}
        </RadioCardGroup>
      ) : (
        <EmptyState size="compact" icon={<Icon name="move" />} title={COPY.moveNone} />
      )}
      <DialogFooter>
        <DialogClose asChild>
          <Button variant="ghost">{FORMS_COPY.cancel}</Button>
        </DialogClose>
        <Button
          variant="primary"
          disabled={!target || moving}
          aria-busy={moving}
          onClick={() => void move()}
        >
          {COPY.move}
        </Button>
      </DialogFooter>
    </>
  )
}
