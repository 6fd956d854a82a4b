import { derive } from '../../core/adapters/derive.ts'
import type { SeenAdapter, SeenFlag } from '../../core/adapters/seen-adapter.ts'
import { createSignal } from '../../core/signal.ts'

const keyOf = (flag: SeenFlag) => `sample-shop:seen:${flag}`

function hasSeen(flag: SeenFlag) {
  try {
    return localStorage.getItem(keyOf(flag)) !== null
  } catch {
    return false
  }
}

/** Remembers on this device which offers were already shown, regardless of who was signed in. */
export function createLocalSeenAdapter(): SeenAdapter {
  const changes = createSignal()
  const source = (flag: SeenFlag) => ({
    getState: () => hasSeen(flag),
    subscribe: changes.subscribe,
  })
  const { getSnapshot, subscribe } = derive([source('assistant'), source('tour')], () => ({
    assistant: hasSeen('assistant'),
    tour: hasSeen('tour'),
    status: 'ready' as const,
  }))
  return {
    getSnapshot,
    subscribe,
    load: async () => getSnapshot(),
    async remember(flag) {
      try {
        localStorage.setItem(keyOf(flag), 'yes')
      } catch {
        // If storage is not available, the offer appears again in the next window.
      }
      changes.emit()
    },
  }
}
