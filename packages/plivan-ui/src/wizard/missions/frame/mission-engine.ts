import { createStore } from 'zustand/vanilla'
import { lockHolds } from '../../../account/entry/plan-lock.ts'
import { track } from '../../../core/analytics/track.ts'
import type { MissionId } from '../../entry/missions.ts'
import {
  clampStep,
  creditsOf,
  type MissionPlace,
  type MissionStep,
  type MissionWork,
  phaseOnEnter,
  placeBefore,
  placeOfJump,
} from './mission-step.ts'

export interface MissionFlowOptions {
  steps: readonly MissionStep[]
  initialStep?: number | undefined
  mission: MissionId
  canSpend?: (credits: number) => boolean
  /** Called when the account has fewer credits than a step costs. */
  onShort?: (credits: number) => void
  /** Called after the last step. */
  onFinish: () => void
  onWorkFailed?: (cause: unknown, step: number) => void
}

/**
 * Moves a mission from step to step. The outcome of a step's work is ignored if the mission has
 * been closed or the operator has moved on.
 */
export function createMissionEngine(first: MissionFlowOptions) {
  let options = first
  let moves = 0
  let isShown = false
  const place = createStore(() => placeOfJump(first.steps, first.initialStep ?? 1))

  function goTo(next: MissionPlace) {
    moves += 1
    place.setState(next, true)
  }

  function begin(step: number, work: MissionWork, credits: number) {
    track('mission_work_started', {
      mission: options.mission,
      step,
      real: work.run !== undefined,
      cost_credits: credits,
    })
    const origin = place.getState()
    goTo({ step, phase: 'working' })
    const move = moves
    const isAwaited = () => isShown && move === moves
    work.run?.().then(
      () => {
        if (isAwaited()) place.setState({ step, phase: 'done' })
      },
      (cause: unknown) => {
        if (!isAwaited()) return
        place.setState(origin)
        options.onWorkFailed?.(cause, step)
      },
    )
  }

  function goOn(credits: number) {
    const { steps, onFinish } = options
    const { step } = place.getState()
    if (step >= steps.length) return onFinish()
    const next = clampStep(step + 1, steps.length)
    const target = steps[next - 1] ?? {}
    if (target.work?.auto) begin(next, target.work, credits)
    else goTo({ step: next, phase: phaseOnEnter(target) })
  }

  function leaveForm(current: MissionStep, step: number) {
    const { canSpend, onShort } = options
    if (current.valid === false) return
    const credits = creditsOf(current)
    const isReal = credits > 0 || current.work?.run !== undefined
    if (isReal && lockHolds('make', 'mission_next')) return
    if (credits > 0 && canSpend?.(credits) === false) return onShort?.(credits)
    if (current.work) begin(step, current.work, credits)
    else goOn(credits)
  }

  return {
    place,
    /** Updates the steps, since every render creates new ones. */
    follow(next: MissionFlowOptions) {
      options = next
    },
    /** Marks the mission as shown, until the returned function is called. */
    show() {
      isShown = true
      return () => {
        isShown = false
      }
    },

    next() {
      const { step, phase } = place.getState()
      const current = options.steps[step - 1]
      if (!current || phase === 'working') return
      if (phase === 'form') return leaveForm(current, step)
      if (current.doneValid === false) return
      if (current.onPrimary) current.onPrimary()
      else goOn(0)
    },
    back() {
      const { step, phase } = place.getState()
      if (step === 1 || phase === 'working' || options.steps[step - 1]?.locked) return
      goTo(placeBefore(options.steps, step))
    },
    enter: (step: number) => goTo(placeOfJump(options.steps, step)),
    /** Ends a timed wait. */
    wake({ step }: MissionPlace) {
      const now = place.getState()
      if (now.step === step && now.phase === 'working') place.setState({ step, phase: 'done' })
    },
  }
}
