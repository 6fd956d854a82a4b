import { useSyncExternalStore } from 'react'

function follow(onChange: () => void) {
  document.addEventListener('visibilitychange', onChange)
  return () => document.removeEventListener('visibilitychange', onChange)
}

/** True while the window is not visible, for instance because it is minimised. */
export const useDocumentHidden = () => useSyncExternalStore(follow, () => document.hidden)
