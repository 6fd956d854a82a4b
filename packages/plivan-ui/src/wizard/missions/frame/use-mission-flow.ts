import { useEffect, useLayoutEffect, useState } from 'react'
import { useStore } from 'zustand'
import { createMissionEngine, type MissionFlowOptions } from './mission-engine.ts'
import { creditsOf } from './mission-step.ts'

/** How long a step without real work waits, and how long its bar takes to fill. */
export const DEFAULT_WORK_MS = 1500

/** The current step of the open mission, and the functions that move between steps. */
export function useMissionFlow(options: MissionFlowOptions) {
  const [engine] = useState(() => createMissionEngine(options))
  useLayoutEffect(() => engine.follow(options), [engine, options])
  useEffect(() => engine.show(), [engine])
  const { step, phase } = useStore(engine.place)

  const { steps } = options
  const current = steps[step - 1] ?? {}
  const { work } = current
  const waitMs = phase === 'working' && !work?.run ? (work?.ms ?? DEFAULT_WORK_MS) : undefined
  useEffect(() => {
    if (waitMs === undefined) return
    const timer = setTimeout(() => engine.wake({ step, phase: 'working' }), waitMs)
    return () => clearTimeout(timer)
  }, [engine, step, waitMs])

  return {
    step,
    phase,
    current,
    count: steps.length,
    cost: phase === 'form' ? creditsOf(current) : 0,
    valid: phase !== 'working' && (phase === 'form' ? current.valid : current.doneValid) !== false,
    isLast: step === steps.length && (phase === 'done' || (phase === 'form' && !work)),
    canBack: step > 1 && phase !== 'working' && !current.locked,
    next: () => engine.next(),
    back: () => engine.back(),
    enter: engine.enter,
  }
}
