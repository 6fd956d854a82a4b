import { useEffect, useEffectEvent, useState } from 'react'
import { createStore, useStore } from 'zustand'
import { openOnboardingGate } from '../gate/gate-store.ts'
import type { GateWindow } from '../gate/gate-view.ts'
import { kindOf } from './address-kind.ts'
import { keepCodeOnItsWay } from './code-on-its-way.ts'
import { createEmailSteps } from './email-steps.ts'
import { createPasswordSteps } from './password-steps.ts'
import { initialState, NO_ERROR, type SignInState } from './sign-in-state.ts'
import { createStartSteps } from './start-steps.ts'
import { isStartStep, type SignInStep } from './steps.ts'
import { NO_ANSWERS, type WhoState } from './who-state.ts'
import { createWhoSteps } from './who-steps.ts'

export type SignInFlow = ReturnType<typeof useSignIn>['flow']
export type WhoFlow = ReturnType<typeof useSignIn>['who']

/** The state and the operations of one sign-in window. */
export function useSignIn(window: GateWindow) {
  const [{ store, whoStore, steps, whoSteps }] = useState(() => createSignIn(window))
  const state = useStore(store)
  const whoState = useStore(whoStore)
  const { resendIn } = state

  useEffect(() => steps.leave, [steps])
  useCountdown(resendIn, (left) => store.setState({ resendIn: left }))
  useCountdown(whoState.resendIn, (left) => whoStore.setState({ resendIn: left }))

  return {
    flow: { ...state, ...steps, kind: kindOf(state) },
    who: { ...whoState, ...whoSteps },
  }
}

function useCountdown(seconds: number, onTick: (left: number) => void) {
  const tick = useEffectEvent(onTick)
  useEffect(() => {
    if (seconds === 0) return
    const timer = setTimeout(() => tick(seconds - 1), 1000)
    return () => clearTimeout(timer)
  }, [seconds])
}

function createSignIn(window: GateWindow) {
  const store = createStore<SignInState>(() => initialState(window))
  const whoStore = createStore<WhoState>(() => NO_ANSWERS)
  const { getState, setState } = store
  store.subscribe(keepCodeOnItsWay)

  const startSteps = createStartSteps(store, openOnboardingGate)
  const goToStep = (step: SignInStep) => setState({ step, ...NO_ERROR })
  const setWho = (who: SignInState['who']) => setState({ who, error: null })

  const steps = {
    ...createEmailSteps(store),
    ...createPasswordSteps(store),
    ...startSteps,
    /** Called when the browser's back or forward button changes the step. */
    goToStep: (step: SignInStep) => {
      whoStore.setState({ error: null, errorField: null })
      goToStep(step)
    },
    setWho,
    setName: (name: string) => setState({ name, error: null }),
    setEmail: (email: string) => setState({ email, noAccountFor: null, notice: null, ...NO_ERROR }),
    setPassword: (password: string) => setState({ password, ...NO_ERROR }),
    setWhat: (what: SignInState['what']) => setState({ what, error: null }),
    setThing: (thing: string) => setState({ thing }),
    setBrandName: (brandName: string) => setState({ brandName }),
    back: () => setState(stepBefore),
  }
  const whoSteps = createWhoSteps(whoStore, {
    getState,
    setWho,
    goToStep,
    saveAnswers: startSteps.saveAnswers,
  })
  return { store, whoStore, steps, whoSteps }
}

/** The state for the previous step. Typed values are kept. */
function stepBefore({ step, mode, resendIn, busy }: SignInState): Partial<SignInState> {
  const first = mode === 'signup' ? 'name' : 'email'
  return {
    step: STEP_BEFORE[step] ?? first,
    resendIn: step === 'forgotSent' ? 0 : resendIn,
    // A pending answer no longer matters, unless a start step is still saving.
    busy: busy && isStartStep(step),
    ...NO_ERROR,
  }
}

const STEP_BEFORE: Partial<Record<SignInStep, SignInStep>> = {
  what: 'you',
  link: 'what',
  check: 'email',
  forgot: 'email',
  forgotSent: 'forgot',
  // `reset` is the first step of its window, so no step comes before it.
  reset: 'reset',
}
