import { useEffect } from 'react'
import { useNavigate } from 'react-router'
import { useUiStore } from '../../frame/ui-store.ts'
import type { BoughtPlan } from '../../frame/ui/billing-ui.ts'
import { useHasCreatives } from '../../home/entry/counts.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { DialogDescription, DialogTitle } from '../../kit/layers/dialog.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { TileIcon } from '../../kit/tiles/tile-icon.tsx'
import { num } from '../../lib/figures.ts'
import { restoreFirstAd } from '../../tasks/entry/first-ad.ts'
import { openKeptChat } from '../../work/start/chat-arrival.ts'
import { PLANS_COPY } from './plans-copy.ts'
import type { CountView } from './plans-viewed.ts'

const COPY = PLANS_COPY.look.done

/** The first plan is paid, and everything is open. */
export function PaidFace({ plan, credits, countView }: BoughtPlan & { countView: CountView }) {
  const navigate = useNavigate()
  const hasCreatives = useHasCreatives()
  useEffect(() => countView({ surface: 'plans_dialog', view: 'done' }))
  useEffect(restoreFirstAd, [])

  function makeFirstAd() {
    useUiStore.getState().closePlans()
    // The message box still holds the ad that the plans have stopped.
    void openKeptChat(navigate)
  }

  return (
    <div className="flex flex-col items-center pt-4 pb-2 text-center">
      <TileIcon tone="green" className="mb-4">
        <Icon name="check" />
      </TileIcon>
      <DialogTitle large>{COPY.title(plan)}</DialogTitle>
      <DialogDescription className="mt-1 text-14">
        {credits === null ? COPY.bodyPlain : COPY.body(num(credits))}
      </DialogDescription>
      <Button variant="primary" size="lg" className="mt-6" onClick={makeFirstAd}>
        {hasCreatives ? COPY.next : COPY.first}
      </Button>
    </div>
  )
}
