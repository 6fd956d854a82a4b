import type { Json } from '@plivan/contract/records/shared.ts'
import { getStateStore } from '../../core/slots/server-state.ts'
import { usePlivanWizard } from '../state/wizard-store.ts'
import { NO_SAVED_PLAN_TEXT, serializeWizard } from './saved-plan.ts'

export const WIZARD_STATE_KEY = 'plivan-plan'

/** Saves the plan only once the operator has stopped typing. */
const SAVE_AFTER_MS = 800

/** Saves every change of the plan. `saved` is what the server holds when the watch starts. */
export function watchPlan(saved: string) {
  let latest = saved
  let timer: ReturnType<typeof setTimeout> | undefined

  /** Saves a pending change immediately. */
  function flush() {
    if (timer === undefined) return
    clearTimeout(timer)
    timer = undefined
    const sent = latest
    const value: Json = JSON.parse(sent)
    getStateStore()
      .set('user', WIZARD_STATE_KEY, value)
      .catch(() => {
        // The next change sends the whole plan again.
        if (latest === sent) latest = ''
      })
  }

  function check() {
    const text = serializeWizard(usePlivanWizard.getState())
    if (text === latest) return
    latest = text
    clearTimeout(timer)
    timer = setTimeout(flush, SAVE_AFTER_MS)
    if (text === NO_SAVED_PLAN_TEXT) flush()
  }

  const unsubscribe = usePlivanWizard.subscribe(check)
  // Saves a change that was made right before a reload. This is the last event in which the main
  // process still receives the page's requests.
  window.addEventListener('beforeunload', flush)
  check()
  return {
    flush,
    stop() {
      unsubscribe()
      window.removeEventListener('beforeunload', flush)
      clearTimeout(timer)
      timer = undefined
    },
  }
}
