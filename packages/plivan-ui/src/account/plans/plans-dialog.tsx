import { useState } from 'react'
import { useShallow } from 'zustand/react/shallow'
import { useUiStore } from '../../frame/ui-store.ts'
import type { BoughtPlan } from '../../frame/ui/billing-ui.ts'
import { Dialog, DialogContent, focusDialog } from '../../kit/dialog.tsx'
import { PaidFace } from './paid-face.tsx'
import { PLANS_COPY } from './plans-copy.ts'
import { PlansToPick, type PlansToPickProps } from './plans-to-pick.tsx'
import { usePlansViewed } from './plans-viewed.ts'

/** Where a plan is chosen, changed or started, over any page. */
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
  // While the dialog leaves, it still shows what it was opened for.
  const [shown, setShown] = useState(ui)
  if (ui.open && ui !== shown) setShown(ui)

  return (
    <Dialog open={ui.open} onOpenChange={(open) => open || useUiStore.getState().closePlans()}>
      <DialogContent
        size={shown.done ? 'sm' : 'xl'}
        closeLabel={PLANS_COPY.dialog.close}
        data-testid="plans-dialog"
        onOpenAutoFocus={focusDialog}
        // Without the cards side by side it needs less room.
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

/** However the dialog turns while it is open, it is one look at the plans. */
function Face({ done, ...opening }: FaceProps) {
  const countView = usePlansViewed()
  return done ? (
    <PaidFace {...done} countView={countView} />
  ) : (
    <PlansToPick {...opening} countView={countView} />
  )
}
