import { useEffect } from 'react'
import { useUiStore } from '../../frame/ui-store.ts'
import { toast } from '../../kit/toast.tsx'

/** Holds the tour's place: whoever starts it learns that it is still to come. */
export function LaterTour() {
  const active = useUiStore((ui) => ui.tourActive)
  useEffect(() => {
    if (!active) return
    toast('The tour is not ready yet')
    useUiStore.getState().endTour()
  }, [active])
  return null
}
