import { createContext, type ReactNode, use, useEffect, useState } from 'react'
import { create } from 'zustand'
import { WithoutContactUs } from '../buttons/contact-us.tsx'
import { PressGuard } from './press-guard.tsx'

/** Every dialog, sheet and drawer that covers the page, the topmost last. */
const useOpenWindows = create<symbol[]>(() => [])

/** The window around a component; the page itself has none. */
const AroundContext = createContext<symbol | null>(null)

/** True while a window is open above the place of the caller, be that the page or a window. */
export function useWindowOpen() {
  const around = use(AroundContext)
  return useOpenWindows((open) => isAbove(open, around))
}

/** The same for an answer that comes late: whether one is open by then. */
export function useWindowOpenThen() {
  const around = use(AroundContext)
  return () => isAbove(useOpenWindows.getState(), around)
}

const isAbove = (open: readonly symbol[], around: symbol | null) =>
  open.length > 0 && open.at(-1) !== around

function holdWindow(id: symbol) {
  useOpenWindows.setState((open) => [...open, id], true)
  return () => useOpenWindows.setState((open) => open.filter((other) => other !== id), true)
}

/** Stands around the content of every layer that covers the page. */
export function WindowContent({ children }: { children?: ReactNode }) {
  const [id] = useState(() => Symbol('window'))
  useEffect(() => holdWindow(id), [id])
  return (
    <AroundContext value={id}>
      <WithoutContactUs>
        <PressGuard>{children}</PressGuard>
      </WithoutContactUs>
    </AroundContext>
  )
}
