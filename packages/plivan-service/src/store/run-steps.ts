import type { Service, ServiceModule } from '../module.ts'
import type { Step } from './steps.ts'
import type { Change, Store } from './store.ts'

/** The longest time that a timer can take. */
const TIMER_MAX_MS = 2 ** 31 - 1

type Steps = Record<string, (change: Change, step: Step) => void>

/** Does the stored steps while the service runs. */
export function createStepsModule(
  { store, now }: Service,
  modules: ServiceModule[],
): ServiceModule {
  const steps: Steps = Object.assign({}, ...modules.map((module) => module.steps))
  return { name: 'steps', start: () => runSteps(store, steps, now) }
}

/**
 * Does each stored step when it is due, and at the start those that became due while the service
 * was off. Each is done as if it were that time, so that the steps after it keep their distance.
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
    let step = next()
    while (step && Date.parse(step.dueAt) <= now()) {
      run(step)
      step = next()
    }
    running = false
    clearTimeout(timer)
    if (!step) return
    timer = setTimeout(runDue, Math.min(Date.parse(step.dueAt) - now(), TIMER_MAX_MS))
    timer.unref()
  }

  function run(step: Step) {
    try {
      store.commit((change) => {
        change.remove('steps', step.id)
        steps[step.kind]?.(change, step)
      }, step.dueAt)
    } catch (error) {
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
