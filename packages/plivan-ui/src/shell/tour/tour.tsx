import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { useLocation } from 'react-router'
import { useOnboardingGate } from '../../account/gate/gate-store.ts'
import { ROUTES } from '../../core/routes.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { activeNavKey } from '../../frame/pages.ts'
import { useUiStore } from '../../frame/ui-store.ts'
import { toast } from '../../kit/layers/toast.tsx'
import { cn } from '../../lib/cn.ts'
import { useComposeStore } from '../../tasks/entry/compose-store.ts'
import { rememberTourSeen } from './remember-tour-seen.ts'
import { tourCopy } from './tour-copy.ts'
import { TourOverlay } from './tour-overlay.tsx'
import { TourWelcome, WELCOME_PLACE } from './tour-welcome.tsx'
import { useTourEngine } from './use-tour-engine.ts'
import { useWelcomeOffer } from './use-welcome-offer.ts'

/** Offers new operators a tour of the application once, and runs it. */
export function Tour() {
  const engine = useTourEngine()
  const onHome = useOnHome()
  // The assistant covers the corner in which the welcome card appears.
  const assistantOpen = useUiStore((ui) => ui.assistantOpen)
  const firstName = usePlivan(({ session }) => session?.user.name.trim().split(/\s/)[0] ?? '')
  const place = useRef<HTMLDivElement>(null)
  const [welcome, setWelcome] = useState(false)
  if (welcome && (!onHome || engine.active)) setWelcome(false)

  useWelcomeOffer(onHome && !assistantOpen, place, () => {
    if (useUiStore.getState().tourActive) return
    rememberTourSeen()
    setWelcome(true)
  })

  function go() {
    setWelcome(false)
    useUiStore.getState().startTour('welcome')
  }
  function dismiss() {
    setWelcome(false)
    toast.info(tourCopy.welcome.toast)
  }
  useWriting(welcome, dismiss)

  return (
    <>
      <div
        ref={place}
        aria-hidden
        className={cn(WELCOME_PLACE, 'invisible h-56 [@media(height<800px)]:h-40')}
      />
      {welcome && !assistantOpen && (
        <TourWelcome firstName={firstName} onGo={go} onDismiss={dismiss} />
      )}
      {engine.view && <TourOverlay engine={engine} view={engine.view} />}
    </>
  )
}

/**
 * Closes the welcome card when the operator types or picks an idea: they have started without the
 * tour, and the card may cover the send button.
 */
function useWriting(isWatching: boolean, onWrite: () => void) {
  const write = useEffectEvent(onWrite)
  useEffect(() => {
    if (!isWatching) return
    return useComposeStore.subscribe((now, before) => {
      if (now.words !== before.words) write()
    })
  }, [isWatching])
}

/**
 * After onboarding, the operator lands on the chats page, which then counts as Home. A single chat
 * does not count, because the card would cover the approval of its plan.
 */
function useOnHome() {
  const { pathname } = useLocation()
  const finishedHere = useOnboardingGate((gate) => gate.finishedHere)
  const isLanding = pathname === ROUTES.tasks || pathname === ROUTES.tasksNew
  return activeNavKey(pathname) === 'home' || (finishedHere && isLanding)
}
