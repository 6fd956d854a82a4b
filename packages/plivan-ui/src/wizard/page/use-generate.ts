import { useMountedRef } from '../../kit/watch/mounted-ref.ts'
import { showFailure } from '../../work/answers/show-result.ts'
import { useStartLanding } from '../../work/start/start-landing.tsx'
import { usePlivanWizard } from '../state/wizard-store.ts'

/** Sends the plan, and opens the Library once the work has started. */
export function useGenerate() {
  const startLanding = useStartLanding()
  const isShown = useMountedRef()

  return async () => {
    const land = startLanding()
    const ticket = await usePlivanWizard.getState().generate()
    const { touched, error } = usePlivanWizard.getState()
    if (ticket) {
      // An operator who has already started the next plan stays on the page.
      land({ stay: touched })
    } else if (error && !isShown.current) {
      showFailure(error, 'plivan_generate')
    }
  }
}
