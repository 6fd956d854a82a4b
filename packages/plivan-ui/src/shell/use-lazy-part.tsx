import { type ComponentType, type ReactNode, useEffect, useState } from 'react'
import { appCrashed } from '../frame/app-crashed.ts'
import { PAGE_CRASH_COPY as COPY } from '../frame/shell-copy.ts'
import { toast } from '../kit/layers/toast.tsx'

/** Loads a part of the window when it is first needed. */
export function useLazyPart(wanted: boolean, load: () => Promise<ComponentType>) {
  const [part, setPart] = useState<ReactNode>(null)
  useEffect(() => {
    if (wanted) load().then((Part) => setPart(<Part />), partFailed)
  }, [wanted, load])
  return part
}

/** Tells the operator that something they opened could not be loaded. */
export function partFailed(error: unknown) {
  appCrashed(error)
  toast.error(COPY.part, {
    source: 'window_part',
    error,
    duration: Infinity,
    action: { label: COPY.reload, onClick: () => location.reload() },
  })
}
