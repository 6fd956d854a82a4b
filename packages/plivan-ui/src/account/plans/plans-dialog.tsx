import { useState } from 'react'
import { useShallow } from 'zustand/react/shallow'
import { useUiStore } from '../../frame/ui-store.ts'
import type { BoughtPlan } from '../../frame/ui/billing-ui.ts'
import { Dialog, DialogContent, focusDialog } from '../../kit/layers/dialog.tsx'
import { PaidFace } from './paid-face.tsx'
import { PLANS_COPY } from './plans-copy.ts'
import { PlansToPick, type PlansToPickProps } from './plans-to-pick.tsx'
import { usePlansViewed } from './plans-viewed.ts'

/** The dialog in which an account starts or changes its plan. */
export function PlansDialog() {
  const ui = useUiStore(
    useShallow(({ plansOpen, plansDone, plansWhy, plansTrigger, plansLockReason }) => ({
      open: plansOpen,
      done: plansDone,
      why: plansWhy,
      trigger: plansTrigger,
      lockReason: plansLockReason,
    })),
  )
  // Closing clears the store, but the dialog keeps its content while it fades out.
  const [shown, setShown] = useState(ui)
  if (ui.open && ui !== shown) setShown(ui)

  return (
    <Dialog open={ui.open} onOpenChange={(open) => open || useUiStore.getState().closePlans()}>
      <DialogContent
        size={shown.done ? 'sm' : 'xl'}
        closeLabel={PLANS_COPY.dialog.close}
        data-testid="plans-dialog"
        onOpenAutoFocus={focusDialog}
        // Narrower while there are no plan cards to show.
        className="gap-4 has-data-narrow:max-w-modal"
      >
        <Face {...shown} />
      </DialogContent>
    </Dialog>
  )
}

interface FaceProps extends Omit<PlansToPickProps, 'countView'> {
  done: BoughtPlan | null
}

/**
 * Shows the plans or, after a payment, its confirmation. Both share a view counter, so that each
 * opening is reported once.
 */
function Face({ done, ...opening }: FaceProps) {
  const countView = usePlansViewed()
  // Captured when the dialog opens, because the store clears the lock reason before the
  // confirmation appears.
  const [stopped] = useState(opening.lockReason)
  return done ? (
    <PaidFace {...done} stopped={stopped} countView={countView} />
  ) : (
    <PlansToPick {...opening} countView={countView} />
  )
}
