import { useEffect } from 'react'
import { useLocation, useNavigate } from 'react-router'
import { ROUTES } from '../../core/routes.ts'
import { useUiStore } from '../../frame/ui-store.ts'
import type { BoughtPlan } from '../../frame/ui/billing-ui.ts'
import { useHasCreatives } from '../../home/entry/counts.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { DialogDescription, DialogTitle } from '../../kit/layers/dialog.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { TileIcon } from '../../kit/tiles/tile-icon.tsx'
import { num } from '../../lib/figures.ts'
import { restoreFirstAd, wizardWaits } from '../../tasks/entry/first-ad.ts'
import { openKeptChat } from '../../work/start/chat-arrival.ts'
import { PLANS_COPY } from './plans-copy.ts'
import type { CountView } from './plans-viewed.ts'

const COPY = PLANS_COPY.look.done

/** Lock reasons whose interrupted work is still open behind the dialog. */
const STANDS_BEHIND = new Set<string | null>(['ad', 'make', 'publish', 'edit'])

interface PaidFaceProps extends BoughtPlan {
  /** Why the plan lock has opened the dialog; null when something else did. */
  stopped: string | null
  countView: CountView
}

/** Confirms that the first plan is paid, and leads on to making an ad. */
export function PaidFace({ plan, credits, stopped, countView }: PaidFaceProps) {
  const navigate = useNavigate()
  const { pathname } = useLocation()
  const hasCreatives = useHasCreatives()
  useEffect(() => countView({ surface: 'plans_dialog', view: 'done' }))
  useEffect(restoreFirstAd, [])

  function makeFirstAd() {
    useUiStore.getState().closePlans()
    // Leaving the wizard would discard its plan.
    if (STANDS_BEHIND.has(stopped) || pathname.startsWith(ROUTES.plivan)) return
    if (wizardWaits.read()) return void navigate(ROUTES.plivan)
    // The message box still holds the request that the plan lock stopped.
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
