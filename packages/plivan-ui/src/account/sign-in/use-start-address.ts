import { useEffect, useEffectEvent } from 'react'
import { useNavigate } from 'react-router'
import { ROUTES } from '../../core/routes.ts'
import { isStartStep } from '../flow/steps.ts'
import type { SignInFlow } from '../flow/use-sign-in.ts'
import { startSegmentOf } from '../gate/start-address.ts'

/** Gives each start step an address, so that "back", "forward" and a reload work. */
export function useStartAddress({ step, goToStep }: Pick<SignInFlow, 'step' | 'goToStep'>) {
  const navigate = useNavigate()
  const segment = segmentOfStep(step)

  useEffect(() => {
    const follow = () => {
      const named = namedSegment()
      // The company steps depend on the company's state, not only on their address.
      if (named && named !== 'company') goToStep(named)
    }
    window.addEventListener('popstate', follow)
    return () => window.removeEventListener('popstate', follow)
  }, [goToStep])

  const lead = useEffectEvent(() => {
    const named = namedSegment()
    if (segment && segment !== named) {
      void navigate(ROUTES.startStep(segment), { replace: named === null })
    }
  })
  // Runs only when the step changes: after "back" the address changes first, and the step follows.
  useEffect(() => lead(), [segment])
}

/** Read from the window, since the router's copy may still be the old one. */
const namedSegment = () => startSegmentOf(location.hash.replace(/^#|\?.*$/g, ''))

function segmentOfStep(step: SignInFlow['step']) {
  if (step === 'you' || step === 'what' || step === 'link') return step
  return isStartStep(step) ? 'company' : null
}
