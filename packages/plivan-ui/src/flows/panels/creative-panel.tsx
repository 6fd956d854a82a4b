import type { FlowCreative } from '@plivan/contract/records/flow.ts'
import { useEffect, useState } from 'react'
import { useCostPerOrder } from '../../campaigns/entry/cost-per-order.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { CdnImg } from '../../kit/media/cdn-img.tsx'
import { money2 } from '../../lib/figures.ts'
import { FlowArt, PlayMark } from '../canvas/flow-art.tsx'
import { Panel } from '../canvas/parts.tsx'
import { retargeting } from '../entry/retargeting.ts'
import { notifyResult } from '../notify.tsx'
import type { PageFlow, StepOf } from '../records/page-flow.ts'
import { RETARGETING_COPY } from '../retargeting-copy.ts'
import { useRetargeting } from '../use-retargeting.ts'
import { LibraryPickDialog } from './library-pick-dialog.tsx'
import { MadeOnMeta } from './made-on-meta.tsx'

const COPY = RETARGETING_COPY.side.creative

interface CreativePanelProps {
  flow: PageFlow
  step: StepOf<'creative'>
}

/** The creative of the ads, which can be changed until the ads are created. */
export function CreativePanel({ flow, step }: CreativePanelProps) {
  const { ads: sources } = useRetargeting()
  const { ofRender, currency } = useCostPerOrder()
  const [picking, setPicking] = useState(false)
  useEffect(() => void retargeting().loadAdsSources(), [])
  const { creative = null, adId, campaignId } = flow.ads ?? {}
  const cost = creative && ofRender(creative.renderId)
  const costWords = cost ? COPY.perOrder(money2(cost.cpo, currency), cost.orders) : COPY.noOrders

  const pick = async (next: FlowCreative) =>
    notifyResult(await retargeting().setAds(flow.id, { creative: next }), 'flow_creative')

  return (
    <Panel title={COPY.title} kind="creative">
      <div className="flex items-center gap-3">
        {creative ? <CreativePicture creative={creative} /> : <FlowArt art={step.art} play />}
        <div className="min-w-0">
          <p className="truncate text-14 font-medium">{creative?.title || step.title}</p>
          <p className="text-12 text-ink-3">{creative ? costWords : step.sub}</p>
        </div>
      </div>
      {adId ? (
        <MadeOnMeta route={sources?.campaigns.find(({ id }) => id === campaignId)?.route} />
      ) : (
        <Button variant={creative ? 'secondary' : 'primary'} onClick={() => setPicking(true)}>
          <Icon name="layers" />
          {creative ? COPY.change : COPY.pick}
        </Button>
      )}
      <LibraryPickDialog
        open={picking}
        onClose={() => setPicking(false)}
        onPick={({ id: renderId, url, posterUrl, media, name: title }) =>
          void pick({
            renderId,
            url: url ?? '',
            posterUrl: posterUrl ?? null,
            title,
            media: media === 'video' ? media : 'image',
          })
        }
      />
    </Panel>
  )
}

function CreativePicture({ creative }: { creative: FlowCreative }) {
  const picture = creative.media === 'image' ? creative.url : creative.posterUrl
  return (
    <span className="relative block size-11 shrink-0 overflow-hidden rounded-sm bg-glass-2">
      {picture && <CdnImg src={picture} alt="" drawn={44} className="size-full object-cover" />}
      {creative.media === 'video' && <PlayMark />}
    </span>
  )
}
