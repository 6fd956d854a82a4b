import type { ReactNode } from 'react'

export interface Step {
  label: ReactNode
  hint?: string
  /** The service waits for the operator's answer at this step. */
  state?: 'waiting'
}

export type StepState = 'done' | 'current' | 'waiting' | 'todo'

/** Returns undefined for a plan that is only shown and not run. */
export function stepState(step: Step, index: number, current?: number): StepState | undefined {
  if (current === undefined) return undefined
  if (index < current) return 'done'
  if (index > current) return 'todo'
  return step.state ?? 'current'
}

/** For strips that do not show that a step waits for an answer. */
export function plainStepState(step: Step, index: number, current?: number) {
  const state = stepState(step, index, current) ?? 'todo'
  return state === 'waiting' ? 'current' : state
}
