import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { campaigns as shopCampaigns } from '../../campaigns/entry/campaigns.ts'
import { useNewCampaign } from '../../campaigns/entry/new-campaign.ts'
import { useUploadList } from '../../campaigns/entry/upload-list.ts'
import { Dialog } from '../../kit/layers/dialog.tsx'
import { toast } from '../../kit/layers/toast.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { showResult } from '../../work/answers/show-result.ts'
import { useCampaignUpload } from '../entry/campaign-upload.ts'
import { libraryItemProductId } from '../items/item-product.ts'
import { UPLOAD_COPY as COPY } from './upload-copy.ts'
import { UploadWindow } from './upload-window.tsx'

interface PickAdSetProps {
  items: readonly LibraryItem[]
  onAdded?: () => void
  onClose: () => void
}

/**
 * Chooses an ad set. If the shop has none, the operator first creates a campaign and then returns
 * here.
 */
export function PickAdSet({ items, onAdded, onClose }: PickAdSetProps) {
  const { campaigns, groupFor, failure, retry } = useUploadList()
  const [isCreating, setCreating] = useState(false)
  const [made, setMade] = useState<string | null>(null)
  /**
   * False after unmounting. The operator may be uploading other items by the time the campaign is
   * created.
   */
  const isOpen = useRef(false)
  useEffect(() => {
    isOpen.current = true
    return () => {
      isOpen.current = false
    }
  }, [])
  const hasNone = campaigns?.every(({ adSets }) => adSets.length === 0) ?? false

  function openNewCampaign() {
    const [first] = items
    const productId = (first && libraryItemProductId(first)) ?? undefined
    const groupId = productId && groupFor(productId)
    useNewCampaign.getState().open({
      from: 'library_upload',
      ...(productId && { productId }),
      ...(groupId && { groupId }),
      onCreate(answer) {
        useCampaignUpload.setState({ isAway: true })
        void answer.then((result) => {
          if (!isOpen.current) return
          useCampaignUpload.setState({ isAway: false })
          setCreating(false)
          if (result.ok) setMade(result.adsetId)
          else onClose()
        })
      },
      onApproved: ({ adsetId }) =>
        adsetId &&
        void shopCampaigns()
          .queueCreatives(items, adsetId)
          .then((queued) => showResult(queued, 'library_upload')),
      onCancel() {
        setCreating(false)
        if (hasNone) onClose()
      },
    })
  }

  function createCampaign() {
    setCreating(true)
    openNewCampaign()
  }
  const createFirst = useEffectEvent(() => {
    toast(COPY.createFirst, { icon: <Icon name="megaphone" /> })
    openNewCampaign()
  })
  useEffect(() => {
    if (hasNone) createFirst()
  }, [hasNone])

  return (
    <Dialog open={!isCreating && !hasNone} onOpenChange={(open) => !open && onClose()}>
      <UploadWindow
        items={items}
        campaigns={campaigns}
        failure={failure}
        made={made}
        onRetry={retry}
        onNewCampaign={createCampaign}
        onAdded={() => {
          onClose()
          onAdded?.()
        }}
      />
    </Dialog>
  )
}
