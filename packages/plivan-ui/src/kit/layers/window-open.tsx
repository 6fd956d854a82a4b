import { createContext, type ReactNode, use, useEffect, useState } from 'react'
import { create } from 'zustand'
import { WithoutContactUs } from '../buttons/contact-us.tsx'
import { PressGuard } from './press-guard.tsx'

/** The open windows, the topmost last: every dialog, sheet and drawer that covers the page. */
const useOpenWindows = create<symbol[]>(() => [])

/** The window that contains a component, or null on the page itself. */
const AroundContext = createContext<symbol | null>(null)

/** True while a dialog, sheet or drawer is open above the caller's own page, dialog or drawer. */
export function useWindowOpen() {
  const around = use(AroundContext)
  return useOpenWindows((open) => isAbove(open, around))
}

/** Returns a function that makes the same check later, such as when a slow response arrives. */
export function useWindowOpenCheck() {
  const around = use(AroundContext)
  return () => isAbove(useOpenWindows.getState(), around)
}

const isAbove = (open: readonly symbol[], around: symbol | null) =>
  open.length > 0 && open.at(-1) !== around

function holdWindow(id: symbol) {
  useOpenWindows.setState((open) => [...open, id], true)
  return () => useOpenWindows.setState((open) => open.filter((other) => other !== id), true)
}

/** Wraps the content of every layer that covers the page. */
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
