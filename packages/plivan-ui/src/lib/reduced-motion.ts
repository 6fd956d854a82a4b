import { useSyncExternalStore } from 'react'

const request = () => globalThis.matchMedia?.('(prefers-reduced-motion: reduce)')

/** Whether the system currently asks for reduced motion. Components use the hook below. */
export const prefersReducedMotion = () => request()?.matches ?? false

function follow(onChange: () => void) {
  const query = request()
  query?.addEventListener('change', onChange)
  return () => query?.removeEventListener('change', onChange)
}

export const useReducedMotion = () =>
  useSyncExternalStore(follow, prefersReducedMotion, () => false)
