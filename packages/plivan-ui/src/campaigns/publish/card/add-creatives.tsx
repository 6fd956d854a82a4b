import { use, useState } from 'react'
import { track } from '../../../core/analytics/track.ts'
import { Button } from '../../../kit/buttons/button.tsx'
import { toast } from '../../../kit/layers/toast.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { campaigns } from '../../entry/campaigns.ts'
import type { AdSetView, CampaignsData } from '../../state/campaigns-data.ts'
import { CreativePickerContext, type CreativePickerProps } from '../picker.ts'
import { PUBLISH_COPY } from '../publish-copy.ts'

interface AddCreativesProps {
  data: CampaignsData
  adSet: AdSetView
}

/** Picks creatives in the Library. There is no button while nobody hands in the Library's picker. */
export function AddCreatives({ data, adSet }: AddCreativesProps) {
  const drawPicker = use(CreativePickerContext)
  const [open, setOpen] = useState(false)
  if (!drawPicker) return null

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
  return (
    <>
      <Button onClick={() => setOpen(true)}>
        <Icon name="plus" />
        {PUBLISH_COPY.section.add}
      </Button>
      {drawPicker({ open, onClose: () => setOpen(false), onPick: add, isHere })}
    </>
  )
}
