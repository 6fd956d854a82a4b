import { use } from 'react'
import { track } from '../../../core/analytics/track.ts'
import { Button } from '../../../kit/buttons/button.tsx'
import { toast } from '../../../kit/layers/toast.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { campaigns } from '../../entry/campaigns.ts'
import type { AdSetView, CampaignsData } from '../../state/campaigns-data.ts'
import { CreativePickerContext, type CreativePickerProps } from '../picker.ts'
import { PUBLISH_COPY } from '../publish-copy.ts'

/** Opens the Library's picker. Renders nothing if the app provides no picker. */
export const AddCreativesButton = ({ onPress }: { onPress: () => void }) =>
  use(CreativePickerContext) && (
    <Button onClick={onPress}>
      <Icon name="plus" />
      {PUBLISH_COPY.section.add}
    </Button>
  )

interface AddCreativesProps {
  data: CampaignsData
  adSet: AdSetView
  open: boolean
  onClose: () => void
}

/** Adds creatives from the Library to the publish list. */
export function AddCreatives({ data, adSet, open, onClose }: AddCreativesProps) {
  const drawPicker = use(CreativePickerContext)

  const add: CreativePickerProps['onPick'] = async (items) => {
    const result = await campaigns().queueCreatives(items, adSet.id)
    track('ad_creatives_queued', {
      source: 'library',
      count: items.length,
      videos: items.filter(({ media }) => media === 'video').length,
      ok: result.ok,
    })
    if (result.ok) toast.success(result.message)
    return result.ok
  }
  const isHere: CreativePickerProps['isHere'] = ({ id }) =>
    data.ads.some(({ adsetId, creativeId }) => adsetId === adSet.id && creativeId === id)
  return drawPicker?.({ open, onClose, onPick: add, isHere })
}
