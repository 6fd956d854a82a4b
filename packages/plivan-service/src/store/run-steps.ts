import type { Service, ServiceModule } from '../module.ts'
import { NotStored } from './journal.ts'
import type { Step } from './steps.ts'
import type { Change, Store } from './store.ts'

/** The delay before a step is retried after a full disk. */
const AGAIN_MS = 5000
/** The longest delay that `setTimeout` accepts. */
const TIMER_MAX_MS = 2 ** 31 - 1

type Steps = Record<string, (change: Change, step: Step) => void>

/** Runs the stored steps while the service is running. */
export function createStepsModule(
  { store, now }: Service,
  modules: ServiceModule[],
): ServiceModule {
  const steps: Steps = Object.assign({}, ...modules.map((module) => module.steps))
  return { name: 'steps', start: () => runSteps(store, steps, now) }
}

/**
 * Runs each stored step when it is due, and on start those that became due while the service was
 * off. Each runs as if on time, so that the intervals between steps stay the same.
 */
export function runSteps(store: Store, steps: Steps, now: () => number) {
  let timer: NodeJS.Timeout | undefined
  let running = false

  const next = () =>
    store.all('steps').reduce<Step | undefined>((first, step) => {
      return !first || step.dueAt < first.dueAt ? step : first
    }, undefined)

  function runDue() {
    if (running) return
    running = true
    const isStored = runAllDue()
    running = false
    clearTimeout(timer)
    const step = next()
    if (!step) return
    const wait = isStored ? Date.parse(step.dueAt) - now() : AGAIN_MS
    timer = setTimeout(runDue, Math.min(wait, TIMER_MAX_MS))
    timer.unref()
  }

  /** Returns false if the disk was full and a step must be retried. */
  function runAllDue() {
    try {
      for (let step = next(); step && Date.parse(step.dueAt) <= now(); step = next()) run(step)
      return true
    } catch (error) {
      if (error instanceof NotStored) return false
      throw error
    }
  }

  function run(step: Step) {
    try {
      store.commit((change) => {
        change.remove('steps', step.id)
        steps[step.kind]?.(change, step)
      }, step.dueAt)
    } catch (error) {
      if (error instanceof NotStored) throw error
      console.error(`Step ${step.id} failed`, error)
      store.commit((change) => change.remove('steps', step.id))
    }
  }

  const stopListening = store.onCommit(runDue)
  runDue()
  return () => {
    stopListening()
    clearTimeout(timer)
  }
}
