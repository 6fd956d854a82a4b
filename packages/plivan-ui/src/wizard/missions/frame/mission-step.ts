import type { ReactNode } from 'react'
import type { ArtSize } from './art.tsx'

/** What a step does once its form is filled in. */
export interface MissionWork {
  title: string
  sub?: string
  /** The real work. If undefined, the step only waits for a moment. */
  run?: () => Promise<unknown>
  /** Whether the work starts as soon as the step is entered. */
  auto?: boolean
  /** How long a step without `run` waits. */
  ms?: number
  /** Placeholder tiles for what is being made. */
  skeleton?: { n: number; cols?: number; art: string; shape: ArtSize; name: string }
}

/** One step of a mission: a form, then its work, then the outcome. */
export interface MissionStep {
  main?: ReactNode
  /** Shown beside the step. */
  side?: ReactNode
  primary?: string
  valid?: boolean
  /** The credits that are spent when the operator moves on from the form. */
  cost?: number
  work?: MissionWork
  done?: ReactNode
  doneLabel?: string
  doneValid?: boolean
  /** The outcome, if there is one already. Going back to the step then shows it, not the form. */
  result?: unknown
  /** Whether a jump to the step shows its form even though its work starts automatically. */
  preview?: boolean
  /** Whether going back is impossible, because the work must not be done twice. */
  locked?: boolean
  /** Called instead of moving on when the main button below the outcome is pressed. */
  onPrimary?: () => void
}

export interface MissionPlace {
  /** Counted from 1. */
  step: number
  phase: 'form' | 'working' | 'done'
}

/** Whether the step has real work that starts automatically, such as reading the numbers. */
const beginsByItself = (step: MissionStep | undefined) =>
  step?.work?.auto === true && step.work.run !== undefined

export const clampStep = (n: number, count: number) => Math.max(1, Math.min(n, count))

/** A timed wait with `auto` starts immediately. Every other step starts with its form. */
export const phaseOnEnter = ({ work }: MissionStep) =>
  work?.auto && !work.run ? 'working' : 'form'

/** Returns where a jump to a step leads. Real work starts only when the operator moves on to it. */
export function placeOfJump(steps: readonly MissionStep[], n: number): MissionPlace {
  const step = clampStep(n, steps.length)
  const target = steps[step - 1] ?? {}
  if (!beginsByItself(target)) return { step, phase: phaseOnEnter(target) }
  return { step: target.preview ? step : Math.max(1, step - 1), phase: 'form' }
}

/** Returns where going back from a step leads. Work that started automatically is not repeated. */
export function placeBefore(steps: readonly MissionStep[], step: number): MissionPlace {
  const before = steps[step - 2] ?? {}
  const isDone = before.result !== undefined || beginsByItself(before)
  return { step: step - 1, phase: isDone ? 'done' : phaseOnEnter(before) }
}

export const creditsOf = ({ cost = 0 }: MissionStep) => Math.max(0, cost)
