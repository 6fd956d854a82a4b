import { type ComponentType, type ReactNode, useEffect, useState } from 'react'
import { appCrashed } from '../frame/app-crashed.ts'
import { PAGE_CRASH_COPY as COPY } from '../frame/shell-copy.ts'
import { toast } from '../kit/toast.tsx'

/** A part of the window whose script loads when it is first wanted. */
export function useLoaded(wanted: boolean, load: () => Promise<ComponentType>) {
  const [part, setPart] = useState<ReactNode>(null)
  useEffect(() => {
    if (wanted) load().then((Part) => setPart(<Part />), partFailed)
  }, [wanted, load])
  return part
}

/** Says that something the operator opened does not show. */
export function partFailed(error: unknown) {
  appCrashed(error)
  toast.error(COPY.part, {
    source: 'window_part',
    error,
    duration: Infinity,
    action: { label: COPY.reload, onClick: () => location.reload() },
  })
}
