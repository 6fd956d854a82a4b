import { type ReactNode, useEffect } from 'react'
import { create } from 'zustand'
import { WithoutContactUs } from './contact-us.tsx'

const useOpenWindows = create(() => 0)

/** True while a dialog, a sheet or a drawer covers the page. */
export const useWindowOpen = () => useOpenWindows((count) => count > 0)

function holdWindow() {
  useOpenWindows.setState((count) => count + 1, true)
  return () => useOpenWindows.setState((count) => count - 1, true)
}

/** Stands around the content of every layer that covers the page. */
export function WindowContent({ children }: { children?: ReactNode }) {
  useEffect(holdWindow, [])
  return <WithoutContactUs>{children}</WithoutContactUs>
}
